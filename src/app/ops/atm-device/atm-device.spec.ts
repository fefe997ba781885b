import { baseFacts, warningFacts } from './device-facts';
import { maintainPm, recentCases, recentPartReplaces } from './lists';
import { archive, partReplace } from './records';

const retrofit = '硬件改造(冠字号改造)';

it.each([
  [{ caseType: retrofit, replaceType: 1, isLeftBank: 1 }, '换下备件留置给银行：是'],
  [{ caseType: retrofit, replaceType: 1, isLeftBank: 2 }, '换下备件留置给银行：否'],
  [{ caseType: retrofit, replaceType: 2, aloneUpConfirmResult: 'Y' }, ''],
  [{ caseType: '维护', replaceType: 2, aloneUpConfirmResult: 'Y' }, '硬件只换上不换下：是'],
  [{ replaceType: 2, aloneUpConfirmResult: 'N' }, '硬件只换上不换下：否'],
  [{ caseType: '维护', replaceType: 0, aloneUpConfirmResult: 'Y' }, ''],
  [{ caseType: '维护', replaceType: 1, isLeftBank: 1 }, ''],
])('tells of a replaced part %o: %s', (part, line) => {
  const facts = recentPartReplaces.cardOf({ id: '1', ...part }).facts?.flat() ?? [];
  const flags = facts.filter(({ label }) => label.endsWith('：'));
  expect(flags.map(({ label, value }) => `${label}${value}`).join()).toBe(line);
});

it.each([
  ['0', [true, true]],
  ['1', [true, false]],
  ['2', [false, true]],
  [undefined, [true, true]],
])('shows what was removed and fitted by the type %s of the address', (replaceType, shown) => {
  const labels = partReplace.factsOf({ replaceType }).flatMap((group) => group.map((f) => f.label));
  expect(['换下备件编号', '换上备件编号'].map((label) => labels.includes(label))).toEqual(shown);
});

it.each([
  ['YC202701010001', true],
  ['yc202701010001', false],
  ['202701010001', false],
  [undefined, false],
])('a CASE numbered %s opens: %s', (workCode, opens) => {
  expect(!!recentCases.pageOf?.({ workCode })).toBe(opens);
});

it.each([
  ['maintain', '维护', true, '/kl/device/maintain-detail'],
  ['pm', 'PM', false, '/kl/device/pm-detail'],
  ['other', undefined, false, undefined],
])('a record of the type %s', (type, heading, tellsFault, path) => {
  const entry = { type, recordId: '1', faultDesc: '卡钞' };
  const card = maintainPm.cardOf(entry);
  const fault = card.items?.find(({ text }) => text === '卡钞');
  expect([card.heading, fault?.show, maintainPm.pageOf?.(entry)?.path]).toEqual([
    heading,
    tellsFault,
    path,
  ]);
});

it('has a line for each version, also when one is missing', () => {
  const valuesOf = (warning?: object) =>
    new Map(warningFacts(warning).map(({ label, value }) => [label, value]));
  const values = valuesOf({ hasPhoto: 'false', softVersionNew: 'V3', otherSoftVersion: 'B1' });
  expect(values.get('软件版本')).toBe('\n最新版本V3');
  expect(values.get('其他版本')).toBe('B1');
  expect(values.get('照片存在情况')).toBe('网点照片未上传');
  expect(valuesOf({ hasPhoto: '1' }).get('照片存在情况')).toBeUndefined();
  expect(valuesOf().size).toBe(9);
});

it('keeps every row of a machine of which little is known', () => {
  expect(baseFacts({})).toHaveLength(13);
  expect(archive.factsOf({ earlyWarnInfoDto: null }).flat()).toHaveLength(17);
});
