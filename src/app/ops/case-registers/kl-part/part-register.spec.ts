import { partRegister } from './part-register';
import { RETROFIT, type PartReplaceRow } from './part-replace';

function lines(row: Partial<PartReplaceRow>, workTypeAllName = '维护') {
  return partRegister
    .linesOf({ id: '1', ...row }, { caseDto: { workTypeAllName } })
    .flat()
    .filter(({ show = true }) => show);
}

const removed = ['换下备件带回库房', '换下备件编号', '换下备件条形码'];
const fitted = ['换上备件更换来源', '换上备件编号', '换上备件条形码', '换上备件状态'];
const depot = '换上备件来源库房';
const all = [...removed, ...fitted, depot, '专用一维码', '异常说明'];

it.each<[string, Partial<PartReplaceRow>, string[]]>([
  ['维护', { replaceType: 0, useSource: 1 }, [...removed, ...fitted, depot]],
  ['维护', { replaceType: 0, useSource: 2 }, [...removed, ...fitted]],
  ['维护', { replaceType: 1, useSource: 1 }, removed],
  ['维护', { replaceType: 2, ifException: true }, [...fitted, '异常说明']],
  [RETROFIT, { replaceType: 1 }, [...removed, '专用一维码']],
  [RETROFIT, { replaceType: 2, useSource: 1 }, [fitted[0], fitted[1], fitted[3], '专用一维码']],
])('%s, %j', (workType, row, expected) => {
  const labels = lines(row, workType).map(({ label }) => label);
  expect(new Set(labels.filter((label) => all.includes(label)))).toEqual(new Set(expected));
});

it.each<[string, Partial<PartReplaceRow>, string]>([
  ['维护', { replaceType: 2, aloneUpConfirmResult: 'Y' }, '硬件只换上不换下：是'],
  ['维护', { replaceType: 2 }, '硬件只换上不换下：否'],
  ['维护', { replaceType: 1, isLeftBank: 1 }, ''],
  [RETROFIT, { replaceType: 1, isLeftBank: 1 }, '换下备件留置给银行：是'],
  [RETROFIT, { replaceType: 1, isLeftBank: 2 }, '换下备件留置给银行：否'],
  [RETROFIT, { replaceType: 2, aloneUpConfirmResult: 'Y' }, ''],
])('%s, %j says "%s"', (workType, row, answer) => {
  const type = lines(row, workType).find(({ label }) => label === '备件更换类型');
  expect(`${type?.value}`.trim()).toBe(answer);
});

it.each([
  ['关闭', 20, false],
  ['取消', 20, false],
  ['关闭', 10, true],
  ['开启', 20, true],
  [undefined, undefined, true],
])('a CASE that is %s, with the audit %s: can be added to: %s', (workStatusName, hasAudit, can) => {
  expect(partRegister.canAdd?.({ caseDto: { workStatusName, hasAudit } })).toBe(can);
});

it('tells of a deletion, and why it was refused', () => {
  const told = [
    { returnCode: 0 },
    { returnCode: 0, message: '已退库' },
    { returnCode: 1 },
    { returnCode: 1, message: '已审核' },
  ].map((removal) => partRegister.tellRemoval?.(removal));
  expect(told).toEqual(['删除成功', '删除成功,已退库', '删除失败，', '删除失败，已审核']);
});
