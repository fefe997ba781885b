/*
 * Keeps the chat of a work order in the shared chatMessages array: reads it by pages, adds to it
 * and takes messages out again. Reading and sending first pass the order through readWork; a
 * recall has to find the message before it knows which order to check. The array stays in sending
 * order, which paging and the numbering of new messages both rely on.
 */
import {
  chatLimits,
  MsgType,
  QueryType,
  type WorkChatMessage,
} from '../../src/app/work/detail/chat/work-chat.ts';
import { post, refuse } from '../router.ts';
import { chatMessages, type ChatMessage } from '../world/chat.ts';
import { corps } from '../world/corps.ts';
import { files } from '../world/files.ts';
import { users } from '../world/users.ts';
import { readWork } from '../world/work-steps.ts';

const root = '/api/wendro/work-chat';

interface Query {
  workId: string;
  queryType: number;
  orderForMore: number;
  orderForLatest: number;
}

post<Query>(`${root}/query`, ({ session, body }) => {
  const { queryType, orderForMore = 0, orderForLatest = 0 } = body;
  const messages = messagesOf(readWork(session, body.workId).workId);
  const { pageSize } = chatLimits;
  // The latest are taken from the old end, the others from the new end, so paging leaves no gap.
  // With orders 10, 20, 30, 40 and a page of 2, latest from 20 takes 20 and 30, more before 30
  // takes 10 and 20, and another type takes 30 and 40.
  const page =
    queryType === QueryType.QUERY_LATEST
      ? messages.filter(({ msgOrder }) => msgOrder >= orderForLatest).slice(0, pageSize)
      : messages
          .filter(({ msgOrder }) => queryType !== QueryType.QUERY_MORE || msgOrder < orderForMore)
          .slice(-pageSize);
  // The answer is newest first. Reversing in place is harmless to the store, because slice has
  // made a new array.
  return page.reverse().map(withSender);
});

/** The sender is always the signed-in user, whatever the body says. */
post<{ workId: string; content: string; msgType: string; fileId: string; thumbnail: string }>(
  `${root}/send`,
  ({ session, body }) => {
    const { content = '', msgType } = body;
    const { workId } = readWork(session, body.workId);
    const { userId } = session.user;
    const img = msgType === MsgType.IMAGE;
    // Gives the id back only if the user uploaded that file. A picture without such a file is
    // refused, while a thumbnail falls back to "0".
    const own = (fileId?: string) =>
      files.find((one) => one.fileId === fileId && one.userId === userId)?.fileId;
    // The number in the text is written out, so it has to change together with chatLimits.length.
    if (content.length > chatLimits.length) refuse('每次最多允许发送500个字');
    if (!img && !content.trim()) refuse('请输入信息！');
    // If the last message has order 1000 and the clock also says 1000, the new one gets 1001.
    // Orders thus rise strictly within a work order, which keeps the ids made from them distinct.
    const createTime = Date.now();
    // Never that of a recalled message, from which others may go on reading.
    const msgOrder = Math.max(createTime, (messagesOf(workId).at(-1)?.msgOrder ?? 0) + 1);
    chatMessages.push({
      id: `${workId}${msgOrder}`,
      workId,
      userId,
      corpId: session.corpId,
      content,
      fileId: img ? (own(body.fileId) ?? refuse('图片不存在，请重新选择！')) : '0',
      img,
      thumbnail: (img && own(body.thumbnail)) || '0',
      createTime,
      msgOrder,
    });
  },
);

post<{ id: string }>(`${root}/recall`, ({ session, body }) => {
  const message = chatMessages.find(({ id }) => id === body.id);
  // An unknown id ends quietly, so recalling the same message twice is no error.
  if (!message) return;
  readWork(session, message.workId);
  if (message.userId !== session.user.userId) refuse('只能撤回自己发送的消息！');
  // The age counts from createTime, since msgOrder can run ahead of the clock.
  if (Date.now() - message.createTime >= chatLimits.recall) {
    refuse('该消息已经超过两分钟,无法撤回');
  }
  chatMessages.splice(chatMessages.indexOf(message), 1);
});

/** The oldest first, as they were sent. */
function messagesOf(workId: string): ChatMessage[] {
  return chatMessages.filter((one) => one.workId === workId);
}

/**
 * Names and face are looked up at each reading and not stored with the message. A sender or
 * company that isn't found gives empty names and the face "0".
 */
function withSender({ workId: _workId, corpId, ...message }: ChatMessage): WorkChatMessage {
  const sender = users.find(({ userId }) => userId === message.userId);
  return {
    ...message,
    userName: sender?.userName ?? '',
    corpName: corps.find((one) => one.corpId === corpId)?.shortName ?? '',
    faceImg: sender?.faceImg ?? '0',
  };
}
