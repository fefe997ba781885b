// Used by the gateway too: records and constants alone, no imports. A picture field holds a file id.

export interface Friend {
  userId: string;
  friendName: string;
  faceImg: string;
}

/** Someone who asks to be a friend. */
export interface NewFriend extends Friend {
  applyNote: string;
  /** One of `ApplyStatus`. */
  status: number;
}

export const ApplyStatus = { PENDING: 1, ACCEPTED: 2 } as const;

/** The topic of the user's friends. */
export const FriendsChanged = 'contact:topic-friends-changed';

/** What everybody may see of a user. */
export interface FoundUser {
  userId: string;
  nickname: string;
  province: string;
  city: string;
  signature: string;
  /** "1" male, "2" female. */
  sex: string;
  faceImg: string;
}

/** A request for friendship, or the answer to one; the server wants all fields, unused ones empty. */
export interface FriendApply {
  userId: string;
  friendId: string;
  applyNote: string;
  applyTime: string;
  checkTime: string;
  checkNote: string;
  status: string;
}

/** A friend's card. */
export interface FriendDetail {
  nickname: string;
  /** The name that the user gave him. */
  noteName: string;
  province: string;
  city: string;
  signature: string;
  mobile: string;
  notes: string;
  sex: string;
  faceImg: string;
  faceImgBig: string;
  labels: string;
}

export interface Colleague {
  nickname: string;
  mobile: string;
  faceImg: string;
}

/** A corporation in the directory. */
export interface CorpEntry {
  corpName: string;
  address: string;
  logoImg: string;
}
