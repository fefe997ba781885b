import { FormGroup } from '@angular/forms';
import { choice, text } from '../../../core/forms/form-fields';
import { FormValidators } from '../../../core/forms/form-validators';
import { machineField, onlyMachine, storedFacts, type EntryForm } from '../entry-form';
import type { Field } from '../field-lists';
import { bankPartRegister } from './bank-part-register';
import type { OrvbPartChoices, OrvbPartReplace } from './orvb-part';

const { maxLengthByByte, required } = FormValidators;
const root = '/api/wendro/kl/orvb/replace';

const newForm = () =>
  new FormGroup({
    deviceCode: text(required('机器制造号')),
    replaceType: choice<string | number>(required('更换类型')),
    moduleCode: text(required('备件名称')),
    replaceNote: text(maxLengthByByte(200, '备注')),
  });

/** `code` makes the codes of the choices: texts for a new record, numbers in a stored one. */
function typeField(code: (code: number) => string | number): Field {
  return {
    name: 'replaceType',
    label: '更换类型',
    kind: 'choice',
    required: true,
    options: [
      { value: code(1), label: '更换' },
      { value: code(2), label: '维修' },
    ],
  };
}

function moduleField({ mapModuleCodeAndName: names }: OrvbPartChoices): Field {
  const options = Object.entries(names ?? {})
    .map(([value, label]) => ({ value, label }))
    .sort((one, other) => (one.value < other.value ? -1 : 1));
  return {
    name: 'moduleCode',
    label: '备件名称',
    kind: 'choice',
    required: true,
    hint: '备件名称',
    options,
  };
}

const note: Field = { name: 'replaceNote', label: '备注', kind: 'note', hint: '请输入', max: 200 };

export const newBankPart: EntryForm<OrvbPartChoices> = {
  title: '添加Orvb维修登记',
  register: bankPartRegister,
  isNew: true,
  newForm,
  load: (server, { workCode, deviceType }, options) =>
    server.post(`${root}/addReplace`, { caseId: workCode, deviceType }, options),
  known: ({ oldCaseDto }) => onlyMachine(oldCaseDto?.code),
  facts: ({ oldCaseDto }) => [
    { label: 'CASE编号', value: oldCaseDto?.ycaseid },
    { label: '机器型号', value: oldCaseDto?.tname },
  ],
  fields: (choices) => [
    machineField(choices.oldCaseDto?.code),
    typeField(String),
    moduleField(choices),
    note,
  ],
  carried: ({ oldCaseDto, smallClass }, { workCode }) => [
    ['ycaseId', workCode, 'CASE编号'],
    ['caseId', workCode, 'CASE编号'],
    ['deviceType', oldCaseDto?.type1, '机器型号'],
    ['yjcaseTypeName', oldCaseDto?.tname],
    ['caseDepot', oldCaseDto?.ocode, '服务站'],
    ['smallClass', smallClass, '设备小类'],
  ],
  submitUrl: `${root}/addReplaceSubmit`,
};

interface StoredPart extends OrvbPartReplace, OrvbPartChoices {
  /** Without entries here no other part can be chosen. */
  orvbModuleDtoList?: unknown[] | null;
}

export const changedBankPart: EntryForm<StoredPart> = {
  title: '修改Orvb维修登记',
  register: bankPartRegister,
  isNew: false,
  newForm,
  load: (server, { ycaseId, deviceType, replaceId }, options) =>
    server.post(`${root}/modReplace`, { caseId: ycaseId, deviceType, replaceId }, options),
  known: ({ deviceCode = '', replaceType, moduleCode, replaceNote }) => ({
    deviceCode,
    replaceType,
    // Some codes come as numbers.
    moduleCode: `${moduleCode ?? ''}`,
    replaceNote,
  }),
  facts: storedFacts,
  fields: (stored) => [
    typeField(Number),
    moduleField(stored.orvbModuleDtoList?.length ? stored : {}),
    note,
  ],
  carried: ({ caseId, replaceId, deviceType, smallClass, oldCaseDto }) => [
    ['ycaseId', caseId, 'CASE编号'],
    ['caseId', caseId, 'CASE编号'],
    ['replaceId', replaceId],
    ['deviceType', deviceType, '机器型号'],
    ['smallClass', smallClass, '设备小类'],
    ['caseDepot', oldCaseDto?.ocode, '服务站'],
    ['bankModeFlag', ''],
  ],
  submitUrl: `${root}/modReplaceSubmit`,
};
