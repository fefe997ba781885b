import { computed, inject, Service, signal } from '@angular/core';
import { localStore } from '../../platform/local-store';
import { fileUrl } from '../files/file-url';
import { DbService } from '../inbox/db.service';
import { askNow } from '../records/keep-loading';
import { path, Server, type CallOptions } from '../server/server';
import { TokenService } from '../server/token.service';
import { Access } from './access';
import { WendroRight } from './right-codes';
import type { Corp, CorpRoles, UserInfo } from './user';

/** The user as screens read him: with the addresses of his portrait. */
export type CurrentUser = Partial<UserInfo> & { faceImgUrl?: string; faceImgBigUrl?: string };

/** A corporation with the first letters of its short name's reading, once `addPinyin` has found them. */
export type UserCorp = Corp & { pinyin?: string };

/** Who is signed in, for which corporation, and what he may do there. */
@Service()
export class UserService {
  private readonly access = inject(Access);
  private readonly db = inject(DbService);
  private readonly server = inject(Server);
  private readonly tokens = inject(TokenService);
  /** The corporation for which calls are made. It is known from the start, its record only once loaded. */
  readonly corpId = signal(this.lastCorpId());

  /** An empty record while nobody is signed in. */
  readonly userInfo = signal<CurrentUser>({});
  readonly corpList = signal<readonly UserCorp[]>([]);
  /** An empty record while there is none. */
  readonly currentCorp = computed<Partial<UserCorp>>(
    () => this.corpList().find(({ corpId }) => corpId === this.corpId()) ?? {},
  );

  readonly isKlIntegrating = computed(() => this.access.can(WendroRight.IS_KL_INTEGRATING));

  /** Whether the server has refused a part of this: it is worth asking again. */
  isPartial = false;

  /** Who has signed in, also before his record has come. */
  userId(): string | undefined {
    return this.userInfo().userId ?? this.tokens.get().userId;
  }

  userName(): string | undefined {
    return this.userInfo().userName ?? this.tokens.get().userName;
  }

  /** Loads the user, his corporations and his rights. */
  async load(): Promise<void> {
    this.isPartial = false;
    const user = this.init();
    await Promise.all([user, this.initCustomCorps(user)]);
  }

  /** Loads the user. */
  async init(): Promise<void> {
    const reply = await this.ask(this.account({ needed: 'everywhere' }));
    if (!reply?.data) return;
    const user = reply.data;
    this.userInfo.set({ ...user, isUserReal: !!user.isUserReal, ...portrait(user) });
    rememberUser(user);
    this.tokens.set({ userId: user.userId, userName: user.userName });
  }

  /** The user as the server has him now. */
  account(options?: CallOptions) {
    return this.server.get<UserInfo>('/api/uas/account/info', options);
  }

  /** Takes over what a screen has changed on the server. */
  change(changes: Partial<UserInfo>): void {
    const user = { ...this.userInfo(), ...changes };
    this.userInfo.set({ ...user, ...portrait(user) });
  }

  /** Loads the corporations, and waits for `userLoaded`, which forgets the last corporation of another user. */
  async initCustomCorps(userLoaded?: Promise<void>): Promise<void> {
    const path = '/api/uas/corp-user/corp/list';
    const { session } = this.tokens;
    const reply = await this.ask(this.server.post<Corp[]>(path, {}, { needed: 'everywhere' }));
    await userLoaded;
    // Another user may have signed in meanwhile.
    if (session !== this.tokens.session) return;
    if (reply) {
      // An empty list counts too: the old one may be another user's.
      const corps = reply.data ?? [];
      this.corpList.set(corps);
      const last = localStore.get('corpId');
      const corp = corps.find(({ corpId }) => corpId === last) ?? corps[0];
      if (corp) this.changeCorp(corp);
      else this.corpId.set(undefined);
    } else {
      this.corpId.set(this.lastCorpId());
    }
    await this.initRightList();
  }

  /** Loads what the user may do in the current corporation; without an answer nothing changes. */
  async initRightList(): Promise<void> {
    const corpId = this.corpId();
    const reply = corpId ? await this.rightList({ needed: 'everywhere' }) : { data: [] };
    // A reply for a corporation that the user has left meanwhile no longer counts.
    if (reply && corpId === this.corpId()) this.access.setAbility(reply.data ?? []);
  }

  /**
   * Changes to another corporation as soon as the user's rights there are known, if he still wants to; he has
   * none if the server doesn't tell. Gives whether it is the current one now.
   */
  async switchCorp({ corpId }: Pick<Corp, 'corpId'>, isWanted = () => true): Promise<boolean> {
    const { session } = this.tokens;
    const rights = await askNow(
      async (options) => (await this.rightList({ ...options, corpId }))?.data ?? [],
    );
    if (!rights || session !== this.tokens.session || !isWanted()) return false;
    this.changeCorp({ corpId });
    this.access.setAbility(rights);
    return true;
  }

  private rightList(options: CallOptions) {
    return this.ask(this.server.get<string[]>('/api/uas/user-right/list', options));
  }

  private async ask<Reply>(call: Promise<Reply | undefined>): Promise<Reply | undefined> {
    const reply = await call;
    this.isPartial ||= !reply;
    return reply;
  }

  /** Works for this corporation from now on; its rights are loaded by `initRightList`. */
  private changeCorp({ corpId }: Pick<Corp, 'corpId'>): void {
    this.corpId.set(corpId);
    localStore.set('corpId', corpId);
    void this.initCurrentCorpType({ needed: 'everywhere' });
  }

  /** Loads what the current corporation is on the platform. */
  async initCurrentCorpType(options?: CallOptions): Promise<void> {
    const { corpId } = this.currentCorp();
    if (!corpId) return;
    const reply = await this.server.get<Partial<CorpRoles>>(
      path`/api/uas/sys-tenant/${corpId}`,
      options,
    );
    if (reply) {
      // The server leaves out the roles that the corporation hasn't; undefined would mean "not loaded".
      const { serviceDemander = 'N', serviceProvider = 'N', deviceUser = 'N' } = reply.data ?? {};
      this.changeCorps((corp) =>
        corp.corpId === corpId ? { ...corp, serviceDemander, serviceProvider, deviceUser } : corp,
      );
    }
  }

  /** Asks afresh whether the account has a password; undefined when no answer came. */
  async isExistPassword(options?: CallOptions): Promise<boolean | undefined> {
    const reply = await this.account(options);
    return reply?.data ? !!reply.data.existPassword : undefined;
  }

  /** Ends the session on this phone: nothing of the user stays where the next one could see it. */
  clear(): void {
    this.tokens.clear();
    this.userInfo.set({});
    this.corpList.set([]);
    this.corpId.set(undefined);
    this.access.setAbility([]);
    this.db.closeDB().then(
      () => console.log('注销成功'),
      (error) => console.log('注销失败', error),
    );
    for (const key of localStore.keys()) {
      if (key.startsWith('current_pos_')) localStore.remove(key);
    }
  }

  /** Adds `pinyin`, for a search among the corporations. Its dictionary is too large to load at the start. */
  async addPinyin(): Promise<void> {
    const { pinyin } = await import('pinyin-pro');
    this.changeCorps((corp) => ({
      ...corp,
      pinyin: pinyin(corp.shortName ?? '', { pattern: 'first', toneType: 'none', separator: '' }),
    }));
  }

  /** The stored one; undefined while it isn't known who has signed in, since it could be another user's. */
  private lastCorpId(): string | undefined {
    return (this.tokens.get().userId && localStore.get('corpId')) || undefined;
  }

  private changeCorps(change: (corp: UserCorp) => UserCorp): void {
    this.corpList.update((corps) => corps.map(change));
  }
}

function portrait({ faceImg, faceImgBig = '', sex }: Partial<UserInfo>) {
  if (!faceImg || faceImg === '0') {
    const drawing = `assets/icon/my/user/${sex === '2' ? 'female' : 'male'}-portrait.svg`;
    return { faceImgUrl: drawing, faceImgBigUrl: drawing };
  }
  return { faceImgUrl: fileUrl(faceImg), faceImgBigUrl: fileUrl(faceImgBig) };
}

function rememberUser({ userId, mobile }: UserInfo): void {
  if (localStore.get('userId') !== userId) {
    localStore.remove('corpId');
    localStore.set('userId', userId);
  }
  // An account of the office may have none.
  if (!mobile) return localStore.remove('mobile');
  localStore.set('mobile', mobile);
  const mobiles = JSON.parse(localStore.get('mobiles') ?? '[]') as string[];
  if (!mobiles.includes(mobile)) {
    localStore.set('mobiles', JSON.stringify([mobile, ...mobiles]));
  }
}
