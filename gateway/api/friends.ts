import { pinyin } from 'pinyin-pro';
import {
  ApplyStatus,
  type Colleague,
  type CorpEntry,
  type FoundUser,
  type Friend,
  type FriendApply,
  type FriendDetail,
  type NewFriend,
} from '../../src/app/home/contacts/friend.ts';
import { post, refuse, Success } from '../router.ts';
import { corps, regionOf } from '../world/corps.ts';
import { friendNotes, friendships } from '../world/friends.ts';
import { users, type User } from '../world/users.ts';

const root = '/api/uas/friend';

post(`${root}/listFriend`, ({ session }) =>
  users.filter(({ userId }) => areFriends(userId, session.user.userId)).map(friendRow),
);

post<{ mobile: string }>(`${root}/searchUser`, ({ body }) => {
  const user = users.find(({ mobile }) => mobile === body.mobile);
  return user && publicPart(user);
});

post<FriendApply>(`${root}/friendApply`, ({ session, body: { friendId = '' } }) => {
  const { userId } = session.user;
  if (friendId === userId) refuse('不能添加自己为好友！');
  if (!users.some((user) => user.userId === friendId)) refuse('没有找到该用户！');
  if (areFriends(friendId, userId)) refuse('你们已经是好友了！');
  const applied = friendships.some((one) => one.userId === userId && one.friendId === friendId);
  if (!applied) {
    const applyNote = `我是${session.user.nickname}`;
    friendships.push({ userId, friendId, applyNote, status: ApplyStatus.PENDING });
  }
  return new Success('好友申请已发送');
});

post(`${root}/listNewFriend`, ({ session }) =>
  friendships
    .filter(({ friendId }) => friendId === session.user.userId)
    .flatMap(({ userId, applyNote, status }): NewFriend[] => {
      const user = users.find((one) => one.userId === userId);
      return user ? [{ ...friendRow(user), applyNote, status }] : [];
    }),
);

/** Only what was asked of the caller himself can be accepted. */
post<FriendApply>(`${root}/handleFriendApply`, ({ session, body }) => {
  const apply = friendships.find(
    ({ userId, friendId }) => userId === body.userId && friendId === session.user.userId,
  );
  if (!apply) refuse('没有该好友申请！');
  apply.status = ApplyStatus.ACCEPTED;
  // He may have asked, too: that is answered with it.
  const own = friendships.find(
    ({ userId, friendId }) => userId === apply.friendId && friendId === apply.userId,
  );
  if (own) own.status = ApplyStatus.ACCEPTED;
});

/** Number and notes are for friends alone. */
post<{ friendId: string }>(`${root}/getUserDetail`, ({ session, body }): FriendDetail => {
  const { userId } = session.user;
  const user = users.find((one) => one.userId === body.friendId) ?? refuse('没有找到该用户！');
  const note = friendNotes.find((one) => one.userId === userId && one.friendId === user.userId);
  const { noteName = '', labels = '', notes = '' } = note ?? {};
  const mobile = areFriends(user.userId, userId) ? user.mobile : '';
  return { ...publicPart(user), faceImgBig: user.faceImgBig, mobile, noteName, labels, notes };
});

/** The people of the current corporation, under the first letters of their names. */
post(`${root}/listColleague`, ({ session }) => {
  const groups: Record<string, Colleague[]> = {};
  for (const { userId, nickname, mobile, faceImg, corps } of users) {
    if (userId === session.user.userId) continue;
    if (!corps.some(({ corpId }) => corpId === session.corpId)) continue;
    const [letter] = pinyin(nickname, { pattern: 'first', toneType: 'none' }).toUpperCase();
    (groups[letter] ??= []).push({ nickname, mobile, faceImg });
  }
  return groups;
});

post(`${root}/listCrop`, () =>
  corps.map((corp): CorpEntry => {
    const { corpName, logoImg, address } = corp;
    return { corpName, logoImg, address: regionOf(corp).region + address };
  }),
);

function areFriends(one: string, other: string): boolean {
  return friendships.some(
    ({ userId, friendId, status }) =>
      status === ApplyStatus.ACCEPTED &&
      ((userId === one && friendId === other) || (userId === other && friendId === one)),
  );
}

function friendRow({ userId, nickname, faceImg }: User): Friend {
  return { userId, friendName: nickname, faceImg };
}

function publicPart({
  userId,
  nickname,
  provinceName: province,
  cityName: city,
  signature,
  sex,
  faceImg,
}: User): FoundUser {
  return { userId, nickname, province, city, signature, sex, faceImg };
}
