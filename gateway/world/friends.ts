import { ApplyStatus } from '../../src/app/home/contacts/friend.ts';
import { records } from '../records.ts';

/** A request for friendship; once accepted, the two are friends. */
export interface Friendship {
  /** Who asked. */
  userId: string;
  friendId: string;
  applyNote: string;
  status: number;
}

export const friendships = records<Friendship>(() => [
  friendship('1002', '1001', '我是城东站的陈志强', ApplyStatus.ACCEPTED),
  friendship('1003', '1001', '我是调度王芳', ApplyStatus.ACCEPTED),
  friendship('1005', '1001', '东海银行周敏，方便联系报修', ApplyStatus.ACCEPTED),
  friendship('1008', '1001', '我是滨江站的刘洋', ApplyStatus.PENDING),
  friendship('1007', '1001', '我是赵磊，请通过一下', ApplyStatus.PENDING),
  friendship('1004', '1003', '我是陈建国', ApplyStatus.ACCEPTED),
]);

function friendship(
  userId: string,
  friendId: string,
  applyNote: string,
  status: number,
): Friendship {
  return { userId, friendId, applyNote, status };
}

/** What a user has written about a friend. */
export interface FriendNote {
  userId: string;
  friendId: string;
  noteName: string;
  labels: string;
  notes: string;
}

export const friendNotes = records<FriendNote>(() => [
  {
    userId: '1001',
    friendId: '1005',
    noteName: '周经理',
    labels: '客户',
    notes: '东海银行杭州分行，负责城东片区自助设备',
  },
]);
