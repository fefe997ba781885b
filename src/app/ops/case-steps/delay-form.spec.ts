import { delayFailure, newDelayForm, type Delay } from './delay-form';

const today = '2027-01-05';

it.each<[Partial<Delay>, string | undefined]>([
  [{ newGoTime: `${today} 10:31`, newSignTime: `${today} 10:30` }, '【实际出发时间】'],
  [{ newGoTime: `${today} 10:30`, newSignTime: `${today} 10:30` }, undefined],
  [{ isDelay: 'B', newPlanEndTime: '2027-01-06 00:10' }, '只能选择当天'],
  [{ isDelay: 'B', newPlanEndTime: `${today} 23:50` }, undefined],
  [{ isDelay: 'B' }, undefined],
  [{ isDelay: 'C' }, '【重新预约时间】不能为空'],
  [{ isDelay: 'C', reBookTime: '2027-01-06 09:00' }, undefined],
  [{ isDelay: 'C', reBookTime: '2027-01-06 09:00', newPlanEndTime: '2027-01-06 09:00' }, undefined],
  [
    { isDelay: 'C', reBookTime: '2027-01-06 09:01', newPlanEndTime: '2027-01-06 09:00' },
    '不能小于【重新预约时间】',
  ],
  // What was entered for another kind says nothing any more.
  [{ isDelay: 'A', reBookTime: '2027-01-07 09:00', newPlanEndTime: `${today} 18:00` }, undefined],
])('%o: %s', (entered, told) => {
  const failure = delayFailure({ ...newDelayForm().getRawValue(), ...entered }, today);
  if (told) expect(failure).toContain(told);
  else expect(failure).toBeUndefined();
});
