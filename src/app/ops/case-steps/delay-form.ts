import { FormControl, FormGroup } from '@angular/forms';
import { firstFailure } from '../../core/forms/first-failure';
import { text } from '../../core/forms/form-fields';
import { FormValidators } from '../../core/forms/form-validators';

const { maxLengthByByte, required } = FormValidators;

/** How a CASE is put off. */
export const delayKinds = [
  { value: 'A', label: '无任何延期' },
  { value: 'B', label: '当天内延期' },
  { value: 'C', label: '延期至次日' },
];

/** Times are "yyyy-MM-dd HH:mm". */
export function newDelayForm() {
  return new FormGroup({
    isDelay: new FormControl('A', { nonNullable: true, validators: required('延期情况') }),
    reBookTime: text(),
    newPlanEndTime: text(required('预计完成时间')),
    newGoTime: text(),
    newSignTime: text(),
    traceDesc: new FormControl('', {
      nonNullable: true,
      validators: [required('具体内容'), maxLengthByByte(1000, '具体内容')],
    }),
  });
}

export type Delay = ReturnType<ReturnType<typeof newDelayForm>['getRawValue']>;

/** What doesn't go together; `today` is the server's. */
export function delayFailure(delay: Delay, today = ''): string | undefined {
  const { isDelay, reBookTime, newPlanEndTime, newGoTime, newSignTime } = delay;
  return firstFailure([
    () => isAfter(newGoTime, newSignTime) && '【实际出发时间】不能大于【实际到达时间】！',
    () =>
      isDelay === 'B' &&
      !!newPlanEndTime &&
      newPlanEndTime.slice(0, 10) !== today &&
      '您选择是当天内延期，【预计完成时间】只能选择当天！',
    () => isDelay === 'C' && !reBookTime && '您选择【延期至次日】，因此【重新预约时间】不能为空！',
    () =>
      isDelay === 'C' &&
      isAfter(reBookTime, newPlanEndTime) &&
      '本CASE要延期至次日，因此【预计完成时间】不能小于【重新预约时间】！',
  ]);
}

function isAfter(time: string | null, other: string | null): boolean {
  return !!time && !!other && time > other;
}
