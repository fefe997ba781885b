import { randomUUID } from 'node:crypto';
import type { PushMessage } from '../../src/app/core/inbox/push-message.ts';
import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import { records } from '../records.ts';
import { hour, momentOf, seededAt } from './days.ts';
import { users } from './users.ts';
import { markup } from './work-operations.ts';
import { works, type Work } from './works.ts';

/** A message to one user. */
export interface Message extends Omit<PushMessage, 'sendtime' | 'read'> {
  userId: string;
  /** "yyyy-MM-dd hh:mm:ss" */
  senttime: string;
  /** Whether his phone has it. */
  signed: boolean;
}

export const messages = records<Message>(() => [
  ...users.map(({ userId, userName }) =>
    message(userId, seededAt - 50 * hour, {
      appid: '10000',
      sendername: '账户服务',
      title: '账户已开通',
      content: `<p>${userName}，您好！您的账户已开通，请妥善保管密码。</p>`,
    }),
  ),
  ...works
    .slice(0, 40)
    .filter(({ workStatus }) => workStatus === WorkStatus.TO_CLAIM)
    .reverse()
    .flatMap((work) => toAssigned(work, work.createTime)),
]);

/** Each engineer to whom an order was given hears of it. */
export function toAssigned(work: Work, time: number): Message[] {
  const { assignEngineerList = [] } = work;
  return assignEngineerList.map(({ userId }) => message(userId, time, assigned(work)));
}

type Content = Pick<Message, 'appid' | 'sendername' | 'title' | 'content'> &
  Partial<Pick<Message, 'appurl'>>;

function message(userId: string, time: number, content: Content): Message {
  const empty = { weburl: '', appurl: '', wechaturl: '', num: '1' };
  return {
    ...empty,
    msgid: randomUUID(),
    userId,
    senttime: momentOf(time),
    signed: false,
    ...content,
  };
}

function assigned({ workId, workCode, address, serviceRequest, faultType }: Work): Content {
  return {
    appid: '10001',
    sendername: '工单服务',
    title: `工单${workCode}待您接单`,
    content: `<p>${markup([serviceRequest || faultType || ''])}</p><p>地址：<b>${markup([address])}</b></p>`,
    appurl: `/wendro/work-detail?workId=${workId}`,
  };
}
