import { inject, Service } from '@angular/core';
import { Deliveries } from '../../core/sending/deliveries';
import { nowTrue, tryTwice } from '../../core/sending/delivery';
import { Server, type CallOptions } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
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
  private readonly deliveries = inject(Deliveries);
  private readonly user = inject(UserService).userInfo;

  listFriend(options?: CallOptions) {
    return this.list<Friend>('/api/uas/friend/listFriend', {}, options);
  }

  /** `data` is empty when nobody has the number. */
  searchFriend(mobile: string) {
    return this.post<FoundUser | null>('/api/uas/friend/searchUser', { mobile }, { busy: true });
  }

  /** Asks for friendship; asking again does no harm. */
  friendApply(apply: Partial<FriendApply>) {
    const body = { ...emptyApply, ...apply };
    return tryTwice((options) => this.post('/api/uas/friend/friendApply', body, options), {
      tell: true,
    });
  }

  listNewFriend(options?: CallOptions) {
    return this.list<NewFriend>('/api/uas/friend/listNewFriend', {}, options);
  }

  /** Gives whether he is a friend now. */
  handleFriendApply(apply: Partial<FriendApply>) {
    const { userId, status } = apply;
    const path = '/api/uas/friend/handleFriendApply';
    const body = { ...emptyApply, ...apply };
    return this.deliveries.run(
      `${path} ${userId}`,
      status,
      async (_, options) =>
        (await this.server.post(path, body, options))?.msg === 'OK' || undefined,
      nowTrue(async (_, options) => {
        const reply = await this.listNewFriend({ ...options, tell: false });
        return reply?.data.some((one) => one.userId === userId && `${one.status}` === status);
      }),
    );
  }

  getUserDetail(friendId?: string, options?: CallOptions) {
    return this.post<FriendDetail>('/api/uas/friend/getUserDetail', { friendId }, options);
  }

  /** Under the letters of an address book. */
  async listColleague(options?: CallOptions) {
    const { userId } = this.user();
    const path = '/api/uas/friend/listColleague';
    const reply = await this.post<Record<string, Colleague[]>>(path, { userId }, options);
    return reply && { data: reply.data ?? {} };
  }

  listCrop(options?: CallOptions) {
    const { userId } = this.user();
    return this.list<CorpEntry>('/api/uas/friend/listCrop', { userId }, options);
  }

  /** Loads a list; the server may send null for an empty one. */
  private async list<Row>(path: string, body: object, options?: CallOptions) {
    const reply = await this.post<Row[]>(path, body, options);
    return reply && { data: reply.data ?? [] };
  }

  private post<Data>(path: string, body: object, options?: CallOptions) {
    return this.server.post<Data>(path, body, { tell: true, ...options });
  }
}
