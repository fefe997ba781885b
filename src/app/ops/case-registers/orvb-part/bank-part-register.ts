import { path } from '../../../core/server/server';
import type { Register } from '../register';
import type { OldCaseDto, OrvbPartReplace } from './orvb-part';

interface BankParts {
  oldCaseDto?: OldCaseDto | null;
  orvbPartReplaceDtoList?: OrvbPartReplace[] | null;
}

/** The bank's own parts that were replaced or repaired for a CASE. */
export const bankPartRegister: Register<BankParts, OrvbPartReplace> = {
  folder: 'orvb-part',
  title: () => 'Orvb维修登记',

  load: (server, workCode, options) =>
    server.get(path`/api/wendro/kl/orvb/replace/list/${workCode}`, options),
  rowsIn: ({ orvbPartReplaceDtoList }) => orvbPartReplaceDtoList,
  idOf: ({ replaceId }) => replaceId,
  linesOf: (row) => [
    [
      { label: '机器型号', value: row.deviceTypeName },
      { label: '机器制造号', value: row.deviceCode },
      { label: '备件更换类型', value: row.replaceTypeName },
      { label: '备件名称', value: row.moduleCodeName, isName: true },
      { label: '备注', value: row.replaceNote },
    ],
  ],

  // The forms need the model of the machines.
  canAdd: (data) => !!data,
  addQuery: (data) => ({ deviceType: data?.oldCaseDto?.type1 }),

  canChange: () => true,
  changeQuery: ({ replaceId }, data) => {
    const { ycaseid, type1 } = data?.oldCaseDto ?? {};
    return { replaceId, ycaseId: ycaseid, deviceType: type1 };
  },

  removalQuestion: ({ deviceCode = '', moduleCodeName = '' }) =>
    `是否删除机器制造号为【${deviceCode}】，备件名称为【${moduleCodeName} 】的维修登记记录吗？`,
  remove: (server, { replaceId = '' }, options) =>
    server.get(path`/api/wendro/kl/orvb/replace/delete/${replaceId}`, options),
};
