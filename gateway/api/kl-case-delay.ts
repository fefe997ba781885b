/*
 * Postpones a CASE: the GET prepares the step and fills the form, a helper call works out the
 * expected completion from a new appointment, and the submit stores the new times.
 */
import { klGet, klPost } from '../kl-router.ts';
import { refuse, Success } from '../router.ts';
import { dayOf, hour, startOf, timeOf } from '../world/days.ts';
import { allowCaseStep, prepareCaseStep } from '../world/kl-case-steps.ts';
import { caseDto, caseTraces } from '../world/kl-rows.ts';
import { readCase } from '../world/kl-search.ts';

klGet('atmcase/delay/:workCode', ({ session, path }) => {
  const one = readCase(session, path['workCode']);
  prepareCaseStep(session, one, 'delay');
  return { ...caseDto(one), today: dayOf(Date.now()), caseTraceDtoList: caseTraces(one) };
});

/** Four hours after the new appointment; the app looks for it in the message. */
klPost<{ workCode: string; reBookTime: string }>(
  'atmcase/calcExpectCompletionTime',
  ({ session, body: { workCode, reBookTime = '' } }) => {
    readCase(session, workCode);
    // The day and the time of day are read apart and added in milliseconds: 22:30 is 1350 minutes,
    // and four hours more give 02:30 on the next day. A time that isn't numeric makes this NaN,
    // which is answered with an empty text.
    const booked = startOf(reBookTime.slice(0, 10)) + minutesIn(reBookTime) * 60_000;
    return new Success(booked ? timeOf(booked + 4 * hour) : '');
  },
);

/**
 * Reads fixed places, so the text must have the form YYYY-MM-DD HH:mm.
 */
function minutesIn(time: string): number {
  return Number(time.slice(11, 13)) * 60 + Number(time.slice(14, 16));
}

interface Delay {
  workCode: string;
  isDelay: string;
  reBookTime: string | null;
  newPlanEndTime: string;
  newGoTime: string | null;
  newSignTime: string | null;
  traceDesc: string;
}

klPost<Delay>('atmcase/delayCaseSubmit', ({ session, body }) => {
  const { isDelay, reBookTime, newPlanEndTime = '', newGoTime, newSignTime, traceDesc = '' } = body;
  const one = readCase(session, body.workCode);
  const step = allowCaseStep(session, one, 'delay');
  if (!traceDesc) refuse('请填写具体内容！');
  // Compared as text; an empty time sorts first and so ends here too. This comes back as a
  // message, not as a refusal.
  if (newPlanEndTime < one.sysCreateTime) return { message: '【预计完成时间】不能早于建立日期！' };
  // The appointment changes only if `isDelay` is 'C' and a new time was given.
  const changes = {
    planEndTime: newPlanEndTime,
    // What the form has left open may have come since from a colleague.
    goTime: newGoTime ?? one.goTime,
    signTime: newSignTime ?? one.signTime,
    bookTime: (isDelay === 'C' && reBookTime) || one.bookTime,
  };
  step.take(changes, `预计完成时间：${newPlanEndTime}`, traceDesc);
  return 0;
});
