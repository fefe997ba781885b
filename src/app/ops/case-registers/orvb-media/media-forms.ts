import { FormControl, FormGroup, type ValidatorFn } from '@angular/forms';
import { FormValidators } from '../../../core/forms/form-validators';
import { path } from '../../../core/server/server';
import { hasArrived } from '../../frame/case-record';
import { machineField, onlyMachine, storedFacts, type EntryForm } from '../entry-form';
import type { Field } from '../field-lists';
import { mediaRegister } from './media-register';
import type { MediaCase, OrvbMedia } from './orvb-media';

const { required, rule } = FormValidators;
const root = '/api/wendro/kl/orvb/media';

/** What is asked of a medium. */
const medium = [
  { name: 'medName', label: '存储介质名称', max: 100 },
  { name: 'medSN', label: '存储介质序列号', max: 200 },
  { name: 'handoverUser', label: '交接人员认证号', max: 12 },
];
const mediumFields = medium.map((field): Field => {
  return { ...field, kind: 'text', required: true, hint: field.label };
});

/** The controls of the medium's fields; `check` makes the rule of each. */
function mediumControls(check: (label: string) => ValidatorFn) {
  const controls = medium.map(({ name, label }) => [name, new FormControl('', check(label))]);
  return Object.fromEntries(controls) as Record<string, FormControl<string | null>>;
}

export const newMedia: EntryForm<MediaCase> = {
  title: '添加Orvb介质交接',
  register: mediaRegister,
  isNew: true,
  newForm: () =>
    new FormGroup({
      deviceCode: new FormControl<string | null>(null, required('机器制造号')),
      ...mediumControls(required),
    }),
  load: (server, { workCode }, options) =>
    server.post(`${root}/addMediaReplace`, { workCode }, options),
  obstacle: ({ sddatetime }) =>
    !hasArrived({ signTime: sddatetime }) && {
      message: '请先点到达再登记Orvb存储介质。',
      page: 'case-sign',
    },
  known: ({ code }) => onlyMachine(code),
  facts: ({ ycaseid, tname }) => [
    { label: 'CASE编号', value: ycaseid },
    { label: '机器型号', value: tname },
  ],
  fields: ({ code }) => [machineField(code), ...mediumFields],
  carried: ({ type1 }, { workCode }) => [
    ['ycaseId', workCode],
    ['deviceType', type1],
    ['bankModeFlag', ''],
    ['isReplaceMedia', 1],
  ],
  submitUrl: `${root}/addMediaReplaceSubmit`,
};

export const changedMedia: EntryForm<OrvbMedia> = {
  title: '修改Orvb介质交接',
  register: mediaRegister,
  isNew: false,
  newForm: () =>
    new FormGroup({
      isReplaceMedia: new FormControl(''),
      ...mediumControls((label) =>
        rule<string, OrvbMedia>(
          `${label}:为必填项`,
          (value, { isReplaceMedia }) => isReplaceMedia === '1' && !value,
        ),
      ),
    }),
  load: (server, { replaceId = '' }, options) =>
    server.get(root + path`/modMediaReplace/${replaceId}`, options),
  known: ({ isReplaceMedia, medName, medSN, handoverUser }) => ({
    isReplaceMedia: `${isReplaceMedia ?? ''}`,
    medName,
    medSN,
    handoverUser,
  }),
  facts: storedFacts,
  fields: (_, { isReplaceMedia }) => [
    {
      name: 'isReplaceMedia',
      label: '是否更换存储介质',
      kind: 'choice',
      required: true,
      options: [
        { value: '1', label: '是' },
        { value: '0', label: '否' },
      ],
    },
    ...(isReplaceMedia === '1' ? mediumFields : []),
  ],
  carried: ({ caseId, replaceId, deviceType, deviceCode }) => [
    ['ycaseId', caseId],
    ['replaceId', replaceId],
    ['deviceType', deviceType],
    ['deviceCode', deviceCode],
    ['bankModeFlag', ''],
  ],
  submitUrl: `${root}/modMediaReplaceSubmit`,
};
