import { caseRows } from './case-rows';

const none = { orvbMediaList: null, orvbPartList: null, faceIdentImageList: [] };

function shown(...[work, registers = none]: Partial<Parameters<typeof caseRows>>) {
  const rows = caseRows(work ?? {}, registers, () => undefined).flat();
  return new Map(rows.filter(({ show = true }) => show).map((row) => [row.label, row]));
}

it('tells of parts and versions by the texts "true" and "false" alone', () => {
  const yes = shown({ hasCasePartReplace: 'true', hasCaseResistVersion: 'true' });
  expect(yes.get('是否有备件更换')).toMatchObject({ value: '是', tap: expect.any(Function) });
  expect(yes.get('是否有版本登记')?.value).toBe('是');

  const no = shown({ hasCasePartReplace: 'false' });
  expect(no.get('是否有备件更换')).toMatchObject({ value: '否', tap: undefined });
  expect(no.get('是否有版本登记')?.value).toBeUndefined();

  const unknown = shown({ hasCasePartReplace: true as unknown as string });
  expect(unknown.has('是否有备件更换')).toBe(false);
});

it('shows registers that hold something, and planned times without their seconds', () => {
  const time = '2027-01-05 10:00:12';
  const rows = shown({ planArriveTime: time, goTime: time }, { ...none, orvbMediaList: [{}] });
  expect(rows.get('预计到达时间')?.value).toBe('2027-01-05 10:00');
  expect(rows.get('实际出发时间')?.value).toBe(time);
  expect(rows.has('Orvb介质交接')).toBe(true);
  expect(rows.has('Orvb维修登记')).toBe(false);
  expect(rows.has('人脸签到')).toBe(false);
});
