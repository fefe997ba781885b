import type { CheckResult } from '../../frame/case-checks';
import type { Register } from '../register';
import type { OrvbMedia } from './orvb-media';

interface HandOvers {
  orvbMediaDtoList?: OrvbMedia[] | null;
}

const root = '/api/wendro/kl/orvb/media';

/** The storage media of the machines that were handed to the bank's staff. */
export const mediaRegister: Register<HandOvers, OrvbMedia> = {
  folder: 'orvb-media',
  title: () => 'Orvb介质交接',

  load: (server, workCode, options) => server.post(`${root}/list`, { workCode }, options),
  rowsIn: ({ orvbMediaDtoList }) => orvbMediaDtoList,
  idOf: ({ replaceId }) => replaceId,
  linesOf: (row) => {
    if (!isStored(row)) return [];
    const isReplaced = Number(row.isReplaceMedia) === 1;
    return [
      [
        { label: '机器型号', value: row.deviceTypeName },
        { label: '机器制造号', value: row.deviceCode },
        { label: '是否更换存储介质', value: isReplaced ? '是' : '否' },
      ],
      [
        { label: '存储介质名称', value: row.medName, show: isReplaced },
        { label: '存储介质序列号', value: row.medSN, show: isReplaced },
        { label: '行内交接人员统一认证号', value: row.handoverUser, show: isReplaced },
        { label: '是否行方已确认', value: row.mediaConfirmName, show: isReplaced },
      ],
    ];
  },

  /** Only who has shown his face at the site can add a medium. */
  beforeAdd: async (server, { workCode = '' }) => {
    const url = '/api/wendro/kl/atmcase/checkFaceSignForCloseCase';
    const reply = await server.postForm<CheckResult>(url, { workCode }, { busy: true });
    if (!reply?.data) return undefined;
    const { returnCode, message } = reply.data;
    if (returnCode === 0 || returnCode === 1) return null;
    return returnCode === 2
      ? { message: '请先做人脸识别签到，再登记Orvb存储介质!', page: 'case-sign' }
      : { message };
  },

  canChange: isStored,
  changeQuery: ({ replaceId }) => ({ replaceId }),

  removalQuestion: ({ deviceCode = '' }) =>
    `是否删除机器制造号为【${deviceCode}】的介质交接记录吗？`,
  remove: (server, { replaceId }, options) =>
    server.post(`${root}/delOrvbReplaceSubmit`, { replaceId, bankModeFlag: '' }, options),
};

function isStored({ replaceId = 0 }: OrvbMedia): boolean {
  return replaceId > 0;
}
