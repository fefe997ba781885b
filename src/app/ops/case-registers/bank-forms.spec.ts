import { changedMedia, newMedia } from './orvb-media/media-forms';
import { changedBankPart, newBankPart } from './orvb-part/bank-part-forms';

it.each([
  ['A1', ['A1'], { deviceCode: 'A1' }],
  [' A1, A2 ', ['A1', ' A2'], {}],
  ['', [''], { deviceCode: '' }],
  [undefined, [], {}],
  [null, [], {}],
])('the machines in "%s"', (code, offered, known) => {
  const [field] = newMedia.fields({ code }, {});
  expect(field.options?.map(({ value }) => value)).toEqual(offered);
  expect(newMedia.known({ code })).toEqual(known);
  expect(newBankPart.known({ oldCaseDto: { code } })).toEqual(known);
});

it.each([undefined, '', '0000-00-00 00:00', '00:00'])('"%s" is no arrival', (sddatetime) => {
  expect(newMedia.obstacle?.({ sddatetime })).toMatchObject({ page: 'case-sign' });
  expect(newMedia.obstacle?.({ sddatetime: '2027-01-01 08:00' })).toBe(false);
});

it('a medium that stayed in its machine opens as "否", and asks for nothing else', () => {
  const known = changedMedia.known({ isReplaceMedia: 0 });
  expect(known).toMatchObject({ isReplaceMedia: '0' });
  expect(changedMedia.fields({}, known)).toHaveLength(1);
  expect(changedMedia.fields({}, { isReplaceMedia: '1' })).toHaveLength(4);

  const form = changedMedia.newForm();
  form.patchValue({ isReplaceMedia: '0' });
  for (const control of Object.values(form.controls)) control.updateValueAndValidity();
  expect(form.valid).toBe(true);
  form.patchValue({ isReplaceMedia: '1' });
  for (const control of Object.values(form.controls)) control.updateValueAndValidity();
  expect(form.valid).toBe(false);
});

it('parts stand in the order of their codes as texts', () => {
  const choices = { mapModuleCodeAndName: { 9: '电源', 10: '摄像头', 1: '读卡器' } };
  const field = newBankPart.fields(choices, {}).find(({ name }) => name === 'moduleCode');
  expect(field?.options?.map(({ value }) => value)).toEqual(['1', '10', '9']);
});

it.each([{ moduleCode: 10 }, { moduleCode: '10' }])('the stored part of %o is chosen', (stored) => {
  expect(changedBankPart.known(stored as object)).toMatchObject({ moduleCode: '10' });
});
