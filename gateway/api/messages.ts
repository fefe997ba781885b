import { get, post } from '../router.ts';
import { messages } from '../world/messages.ts';

/** What the user's phone has not confirmed yet. */
get('/api/msg/message/unSend/list', ({ session }) =>
  messages
    .filter(({ userId, signed }) => userId === session.user.userId && !signed)
    .map(({ userId: _userId, signed: _signed, ...message }) => message),
);

post<{ msgId: string }>('/api/msg/message/signPushMsg', ({ session, body }) => {
  const { userId } = session.user;
  const message = messages.find((one) => one.msgid === body.msgId && one.userId === userId);
  if (message) message.signed = true;
});
