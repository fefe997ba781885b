import { ChatLog } from './chat-log';
import { messageTime } from './message-time';
import type { WorkChatMessage } from './work-chat';

it.each([
  ['2026-03-01 09:05', '早上 09:05'],
  ['2026-03-01 12:00', '下午 12:00'],
  ['2026-02-28 23:30', '昨天下午 23:30'],
  ['2026-02-27 15:30', '2026-02-27 15:30'],
  ['2026-03-02 00:10', '2026-03-02 00:10'],
])('a message of %s is dated %s', (sent, text) => {
  const now = new Date('2026-03-01T00:20');
  expect(messageTime(new Date(sent.replace(' ', 'T')).getTime(), now)).toBe(text);
});

it('a chat holds every message once, whatever was tapped, lost or written meanwhile', async () => {
  const stored = Array.from({ length: 45 }, (_, msgOrder) => ({ id: `${msgOrder}`, msgOrder }));
  let lost = true;
  const log = new ChatLog(async ({ queryType, orderForMore, orderForLatest }) => {
    await Promise.resolve();
    if (lost) return undefined;
    const page = [
      () => stored.slice(-20),
      () => stored.filter(({ msgOrder }) => msgOrder < orderForMore).slice(-20),
      () => stored.filter(({ msgOrder }) => msgOrder >= orderForLatest).slice(0, 20),
    ][queryType]();
    return { data: page.reverse() as WorkChatMessage[] };
  });
  const shown = () => log.list().map(({ msgOrder }) => msgOrder);

  await log.refresh();
  expect([shown(), log.state()]).toEqual([[], 'failed']);
  lost = false;
  await Promise.all([log.refresh(), log.refresh(), log.more()]);
  expect(shown()).toEqual([...Array(40).keys()].map((order) => order + 5));
  expect(log.showQueryMore()).toBe(true);

  for (let order = 45; order < 90; order++) stored.push({ id: `${order}`, msgOrder: order });
  await Promise.all([log.refresh(), log.more(), log.more(), log.refresh()]);
  expect(shown()).toEqual([...Array(90).keys()]);
  expect(log.showQueryMore()).toBe(false);
});
