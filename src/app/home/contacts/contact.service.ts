import { inject, Service } from '@angular/core';
import { Server, type CallOptions } from '../../core/server';
import { StartupService } from '../../core/startup.service';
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
  private readonly startup = inject(StartupService);
  private readonly user = inject(UserService).userInfo;

  listFriend(options?: CallOptions) {
    return this.list<Friend>('/api/uas/friend/listFriend', {}, options);
  }

  /** `data` is empty when nobody has the number. */
  searchFriend(mobile: string) {
    return this.post<FoundUser | null>('/api/uas/friend/searchUser', { mobile });
  }

  friendApply(apply: Partial<FriendApply>) {
    return this.post('/api/uas/friend/friendApply', { ...emptyApply, ...apply });
  }

  listNewFriend(options?: CallOptions) {
    return this.list<NewFriend>('/api/uas/friend/listNewFriend', {}, options);
  }

  handleFriendApply(apply: Partial<FriendApply>) {
    const path = '/api/uas/friend/handleFriendApply';
    return this.server.post<unknown>(
      path,
      { ...emptyApply, ...apply },
      {
        tell: true,
        found: async () => {
          const reply = await this.listNewFriend({ tell: false });
          const asked = reply?.data.find(({ userId }) => userId === apply.userId);
          return reply && (`${asked?.status}` === apply.status ? true : null);
        },
      },
    );
  }

  getUserDetail(friendId?: string, options?: CallOptions) {
    return this.post<FriendDetail>('/api/uas/friend/getUserDetail', { friendId }, options);
  }

  /** Under the letters of an address book. */
  async listColleague(options?: CallOptions) {
    if (!(await this.startup.isCorpKnown(options))) return undefined;
    const { userId } = this.user();
    const path = '/api/uas/friend/listColleague';
    const reply = await this.post<Record<string, Colleague[]>>(path, { userId }, options);
    return reply && { data: reply.data ?? {} };
  }

  listCrop(options?: CallOptions) {
    const { userId } = this.user();
    return this.list<CorpEntry>('/api/uas/friend/listCrop', { userId }, options);
  }

  /** No list is an empty one. */
  private async list<Row>(path: string, body: object, options?: CallOptions) {
    const reply = await this.post<Row[]>(path, body, options);
    return reply && { data: reply.data ?? [] };
  }

  private post<Data>(path: string, body: object, options?: CallOptions) {
    return this.server.post<Data>(path, body, { tell: true, ...options });
  }
}
