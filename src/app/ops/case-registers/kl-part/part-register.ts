import type { CaseCheck } from '../../frame/case-checks';
import { CaseStatus, type AtmCase } from '../../frame/case-record';
import type { RecordLine } from '../record-lines';
import type { Register, Removal } from '../register';
import { FROM_DEPOT, ReplaceType, RETROFIT, type PartReplaceRow } from './part-replace';

interface PartReplaces {
  partReplaceList?: PartReplaceRow[] | null;
  caseDto?: AtmCase | null;
}

const root = '/api/wendro/kl/atmcase-part';

/** The parts that were replaced in the machines of a CASE. */
export const partRegister: Register<PartReplaces, PartReplaceRow> = {
  folder: 'kl-part',
  title: (rows) => (rows ? `备件更换(${rows.length})` : '备件更换'),
  note: '注：备件信息通过审核后[修改]、[删除]不显示。',
  canPull: true,

  load: (server, workCode, options) =>
    server.postForm(`${root}/listPartReplace`, { workCode }, options),
  rowsIn: ({ partReplaceList }) => partReplaceList,
  idOf: ({ id }) => id,
  linesOf: (row, { caseDto }) => partLines(row, caseDto?.workTypeAllName === RETROFIT),

  canAdd: ({ caseDto } = {}) => {
    const { workStatusName, hasAudit } = caseDto ?? {};
    const isOver = workStatusName === CaseStatus.CLOSED || workStatusName === CaseStatus.CANCELED;
    return !isOver || hasAudit !== 20;
  },
  beforeAdd: async (server, { workCode = '' }) => {
    const url = '/api/wendro/kl/atmcase/checkCaseStatus';
    const reply = await server.postForm(url, { workCode }, { busy: true });
    return reply && null;
  },

  canChange: ({ passed = false }) => passed,
  beforeChange:
    ({ id: partReplaceId }): CaseCheck =>
    async (server) => {
      const url = `${root}/checkPartReplaceExist`;
      const reply = await server.postForm<Removal>(url, { partReplaceId }, { busy: true });
      if (!reply?.data) return undefined;
      const { returnCode, message } = reply.data;
      return returnCode === 0 ? null : { message };
    },
  changeQuery: ({ id }) => ({ partReplaceId: id }),

  removalQuestion: () => '确定删除吗？',
  remove: (server, { id }, options) => server.postForm(`${root}/delPartReplace`, { id }, options),
  tellRemoval: ({ returnCode, message = '' }) =>
    returnCode === 0 ? ['删除成功', message].filter(Boolean).join() : `删除失败，${message}`,
};

function partLines(row: PartReplaceRow, retrofit: boolean): RecordLine[][] {
  const { replaceType } = row;
  const removes = replaceType !== ReplaceType.FITTED;
  const fits = replaceType !== ReplaceType.REMOVED;
  const hasDepot = !retrofit && row.useSource === FROM_DEPOT;
  return [
    [
      { label: '机器型号', value: row.machineTypeName },
      { label: '机器制造号', value: row.machineCode },
      { label: '备件更换类型', value: `${row.replaceTypeName ?? ''}${answerOf(row, retrofit)}` },
      { label: '备件名称', value: row.zcodeName, isName: true },
      { label: '备件更换时间', value: row.replaceTime },
    ],
    [
      { label: '换下备件带回库房', value: row.downDepotName, show: removes },
      { label: '换下备件编号', value: row.oldPartId, show: removes },
      { label: '换下备件条形码', value: row.oldBarcode, show: removes },
    ],
    [
      { label: '换上备件更换来源', value: row.useSourceName, show: fits },
      { label: '换上备件来源库房', value: row.upDepotName, show: fits && hasDepot },
      { label: '换上备件编号', value: row.newPartId, show: fits },
      { label: '换上备件条形码', value: row.newBarcode, show: fits && !retrofit },
      { label: '换上备件状态', value: row.statusName, show: fits },
    ],
    [
      { label: '专用一维码', value: row.bar1codeReform, show: retrofit },
      { label: '数量', value: row.quantity },
      { label: '备注', value: row.replaceDesc },
      { label: '异常说明', value: row.exceptionDesc, show: row.ifException === true, isFlaw: true },
    ],
  ];
}

/** What the form asks besides the type, on a line of its own. */
function answerOf(row: PartReplaceRow, retrofit: boolean): string {
  const { replaceType, isLeftBank, aloneUpConfirmResult } = row;
  if (retrofit && replaceType === ReplaceType.REMOVED) {
    return `\n换下备件留置给银行：${isLeftBank === 1 ? '是' : '否'}`;
  }
  if (!retrofit && replaceType === ReplaceType.FITTED) {
    return `\n硬件只换上不换下：${aloneUpConfirmResult === 'Y' ? '是' : '否'}`;
  }
  return '';
}
