import type {
  OldCaseDto,
  OrvbPartReplace,
} from '../../src/app/ops/case-registers/orvb-part/orvb-part.ts';
import { klGet, klPost } from '../kl-router.ts';
import { refuse, type Session } from '../router.ts';
import { prepareCaseStep } from '../world/kl-case-steps.ts';
import type { Case } from '../world/kl-cases.ts';
import { modelOf } from '../world/kl-machines.ts';
import {
  bankPartRow,
  bankParts,
  modules,
  nextId,
  type StoredBankPart,
} from '../world/kl-orvb-registers.ts';
import { readCase } from '../world/kl-search.ts';

const root = 'orvb/replace';

function oldCaseDto({ workCode, serial, modelId, serviceBranch }: Case): OldCaseDto {
  return {
    ycaseid: workCode,
    code: serial,
    type1: modelId,
    tname: modelOf(modelId)?.modelName,
    ocode: serviceBranch,
  };
}

klGet(`${root}/list/:workCode`, ({ session, path }) => {
  const one = readCase(session, path['workCode']);
  return {
    oldCaseDto: oldCaseDto(one),
    orvbPartReplaceDtoList: bankParts
      .filter(({ caseId }) => caseId === one.workCode)
      .map(bankPartRow),
  };
});

function choices(one: Case) {
  return {
    oldCaseDto: oldCaseDto(one),
    mapModuleCodeAndName: modules,
    smallClass: one.modelId.slice(2, 5),
  };
}

function openCase(session: Session, workCode?: string): Case {
  const one = readCase(session, workCode);
  prepareCaseStep(session, one, 'registerBankParts');
  return one;
}

function readPart(session: Session, replaceId: unknown) {
  const row = bankParts.find((one) => `${one.replaceId}` === `${replaceId}`);
  return row ? { row, one: readCase(session, row.caseId) } : refuse('维修登记记录不存在！');
}

klPost<{ caseId: string }>(`${root}/addReplace`, ({ session, body }) =>
  choices(openCase(session, body.caseId)),
);

klPost<{ replaceId: string }>(`${root}/modReplace`, ({ session, body }) => {
  const { row, one } = readPart(session, body.replaceId);
  const orvbModuleDtoList = Object.keys(modules).map((moduleCode) => ({ moduleCode }));
  return { ...choices(one), ...bankPartRow(row), orvbModuleDtoList };
});

/** The entry as it is kept, or the reason why it can't be. */
function enteredIn(one: Case, body: Partial<OrvbPartReplace>): Partial<StoredBankPart> | string {
  const { deviceCode = '', moduleCode = '', replaceNote } = body;
  const replaceType = Number(body.replaceType);
  if (!one.serial.split(',').includes(deviceCode)) return '机器制造号不属于该CASE！';
  if (replaceType !== 1 && replaceType !== 2) return '请选择更换类型！';
  if (!Object.hasOwn(modules, moduleCode)) return '请选择备件！';
  return { deviceCode, moduleCode, replaceType, replaceNote: replaceNote ?? undefined };
}

klPost<OrvbPartReplace>(`${root}/addReplaceSubmit`, ({ session, body }) => {
  const one = openCase(session, body.caseId);
  const entered = enteredIn(one, body);
  if (typeof entered === 'string') return { message: entered };
  const about = { caseId: one.workCode, deviceType: one.modelId, replaceId: nextId(bankParts) };
  bankParts.push({ ...entered, ...about });
  return 1;
});

klPost<OrvbPartReplace>(`${root}/modReplaceSubmit`, ({ session, body }) => {
  const { row, one } = readPart(session, body.replaceId);
  openCase(session, one.workCode);
  const entered = enteredIn(one, body);
  if (typeof entered === 'string') return { message: entered };
  Object.assign(row, entered);
  return 1;
});

klGet(`${root}/delete/:replaceId`, ({ session, path }) => {
  const { row, one } = readPart(session, path['replaceId']);
  openCase(session, one.workCode);
  bankParts.splice(bankParts.indexOf(row), 1);
  return 1;
});
