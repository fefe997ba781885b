import { inject, Service } from '@angular/core';
import { Server } from '../../core/server';
import { UserService } from '../../core/user.service';
import type {
  Colleague,
  CorpEntry,
  FoundUser,
  Friend,
  FriendApply,
  FriendDetail,
  NewFriend,
} from './friend';

const emptyApply: FriendApply = {
  userId: '',
  friendId: '',
  applyNote: '',
  applyTime: '',
  checkTime: '',
  checkNote: '',
  status: '',
};

/** Friends, colleagues and corporations on the server. */
@Service()
export class ContactService {
  private readonly server = inject(Server);
  private readonly user = inject(UserService).userInfo;

  listFriend() {
    return this.server.post<Friend[]>('/api/uas/friend/listFriend');
  }

  /** `data` is empty when nobody has the number. */
  searchFriend(mobile: string) {
    const path = '/api/uas/friend/searchUser';
    return this.server.post<FoundUser | null>(path, { mobile }, { tell: true });
  }

  friendApply(apply: Partial<FriendApply>) {
    return this.sendApply('/api/uas/friend/friendApply', apply);
  }

  listNewFriend() {
    return this.server.post<NewFriend[]>('/api/uas/friend/listNewFriend');
  }

  handleFriendApply(apply: Partial<FriendApply>) {
    return this.sendApply('/api/uas/friend/handleFriendApply', apply);
  }

  getUserDetail(friendId?: string) {
    return this.server.post<FriendDetail>('/api/uas/friend/getUserDetail', { friendId });
  }

  /** Under the letters of an address book. */
  listColleague() {
    const { userId } = this.user();
    return this.server.post<Record<string, Colleague[]>>('/api/uas/friend/listColleague', {
      userId,
    });
  }

  listCrop() {
    const { userId } = this.user();
    return this.server.post<CorpEntry[]>('/api/uas/friend/listCrop', { userId });
  }

  private sendApply(path: string, apply: Partial<FriendApply>) {
    return this.server.post(path, { ...emptyApply, ...apply }, { tell: true });
  }
}
