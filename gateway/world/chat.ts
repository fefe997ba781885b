import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import type { WorkChatMessage } from '../../src/app/work/detail/chat/work-chat.ts';
import { records } from '../records.ts';
import { hour, seededAt } from './days.ts';
import { pictures } from './files.ts';
import { works, type Work } from './works.ts';

/** A message as the server keeps it; who sent it is looked up. */
export interface ChatMessage extends Omit<WorkChatMessage, 'userName' | 'corpName' | 'faceImg'> {
  workId: string;
  corpId: string;
}

type Sender = 'customer' | 'office' | 'engineer';

/** What people write while a machine is being repaired; a picture or another file stands alone. */
const talk: [Sender, text: string, fileId?: string][] = [
  ['customer', '机器从早上开始就不能用了，网点客户比较多，麻烦尽快安排'],
  ['office', '收到，已安排工程师，稍后会与您电话确认到场时间'],
  ['engineer', '您好，我是负责这单的工程师。请问屏幕上有没有显示故障代码？'],
  ['customer', '有的，显示 2510'],
  ['customer', '', pictures.machine],
  ['engineer', '看到了。先不要断电，我带备件过去'],
  ['customer', '好的，到了请从侧门进，报我的名字就行'],
  ['engineer', '已到楼下，保安说需要登记'],
  ['customer', '我马上下来接您'],
  ['engineer', '', pictures.module],
  ['engineer', '传送皮带磨损，读卡模块也老化了，两样都需要更换'],
  ['office', '备件带了吗？'],
  ['engineer', '皮带带了，读卡模块要从备件库调一个'],
  ['office', '已联系库房，半小时内送到'],
  ['office', '', '268404731659920317745099'],
  ['customer', '大概几点能恢复？下午有客户预约取款'],
  ['engineer', '备件到了以后四十分钟左右'],
  ['customer', '好的，我先在机器上贴个提示'],
  ['office', '备件已出库，同事在路上'],
  ['engineer', '收到'],
  ['engineer', '备件已收到，开始更换'],
  ['customer', '测试的时候需要我们配合吗？'],
  ['engineer', '需要一张测试卡，谢谢'],
  ['customer', '这就拿过去'],
];

/** Orders in service have been talked about a lot, those before that a little. */
export const chatMessages = records<ChatMessage>(() =>
  works.flatMap((work) => {
    const { TO_SIGN, IN_SERVICE } = WorkStatus;
    if (work.workStatus === IN_SERVICE) return talkAbout(work, talk.length);
    return work.workStatus === TO_SIGN ? talkAbout(work, 4) : [];
  }),
);

function talkAbout(work: Work, count: number): ChatMessage[] {
  const { workId, createTime, demanderCorp, serviceCorp = '', engineer = '' } = work;
  const senders: Record<Sender, { userId: string; corpId: string }> = {
    customer: { userId: demanderCorp === '1' ? '1005' : '1006', corpId: demanderCorp },
    office: { userId: serviceCorp === '4' ? '1007' : '1003', corpId: serviceCorp },
    engineer: { userId: engineer, corpId: serviceCorp },
  };
  const step = Math.min(seededAt - createTime, 8 * hour) / (talk.length + 1);
  return talk.slice(0, count).map(([sender, content, fileId = '0'], index) => {
    const time = Math.round(createTime + (index + 1) * step);
    return {
      id: `${workId}${index}`,
      workId,
      ...senders[sender],
      content,
      fileId,
      img: Object.values(pictures).includes(fileId),
      thumbnail: '0',
      createTime: time,
      msgOrder: time,
    };
  });
}
