import { Utils } from '../../../core/texts/utils';

/** When a message was sent: "早上 09:05", "昨天下午 15:30", before that the whole date. */
export function messageTime(time: number, now = new Date()): string {
  const date = new Date(time);
  const clock = `${date.getHours() < 12 ? '早上' : '下午'} ${Utils.fmtHm(date)}`;
  const yesterday = new Date(now);
  yesterday.setDate(now.getDate() - 1);
  switch (Utils.fmtYMD(date)) {
    case Utils.fmtYMD(now):
      return clock;
    case Utils.fmtYMD(yesterday):
      return `昨天${clock}`;
    default:
      return Utils.fmtYMDHM(date);
  }
}
