import {
  addMachine,
  enteredNumbers,
  hasMachine,
  isInArchive,
  removeMachine,
} from './machine-choice';

const machine = (serial: string, deviceCode: string, deviceModel = 'R20') => {
  return { serial, deviceCode, deviceModel, deviceModelName: deviceModel };
};
const a = machine('S1', 'T1');
const b = machine('S2', 'T2');
const choice = (serials: string, deviceCodes: string, modelId = 'R20') => {
  return { modelId, serials, deviceCodes };
};

it.each([
  ['the first one', choice('', ''), a, choice('S1', 'T1')],
  ['another one', choice('S1', 'T1'), b, choice('S1,S2', 'T1,T2')],
  ['one that was typed before', choice('S1,S2', 'T1,T2'), b, choice('S1,S2', 'T1,T2')],
  ['one in place of a number without its pair', choice('S9', ''), b, choice('S2', 'T2')],
  [
    'one whose numbers stand at different places',
    choice('S1,S2', 'T2,T1'),
    a,
    choice('S1,S2,S1', 'T2,T1,T1'),
  ],
])('adds %s', (_, before, added, after) => {
  expect(addMachine(before, added)).toEqual(after);
});

it('takes away the very machine, also among those without a terminal number', () => {
  const [first, second] = [machine('S1', '无'), machine('S2', '无')];
  const both = addMachine(addMachine(choice('', ''), first), second);
  expect(removeMachine(both, second)).toEqual(choice('S1', '无'));
  expect(removeMachine(both, b)).toEqual(both);
  expect(removeMachine(removeMachine(both, first), second)).toEqual(choice('', ''));
  expect(hasMachine({ ...both, modelId: 'R30' }, first)).toBe(false);
});

it.each([
  [' a1，b2 ', 'A1,B2'],
  [`${'x'.repeat(30)}, y`, `${'X'.repeat(30)}, Y`],
  [`y,${'x'.repeat(31)}`, undefined],
])('keeps the typed numbers "%s" as %s', (typed, kept) => {
  expect(enteredNumbers(typed)).toBe(kept);
});

it.each([
  ['新机安装', false],
  ['物理到位', false],
  ['设备交接', false],
  ['物理到位检查', true],
  ['', true],
])('with work of type "%s" the archive knows the machines: %s', (type, known) => {
  expect(isInArchive(type)).toBe(known);
});
