// Used by the gateway too: records and constants alone.
import type { Corp, CorpRoles } from '../core/session/user';

/** A corporation, as the list of the user's own shows it. */
export interface CorpRecord extends Corp {
  /** A file id; "0": none. */
  logoImg: string;
  /** The names of the area where it is registered, as one text. */
  region: string;
  address: string;
  telephone: string;
  /** 1 when the office has verified it, 0 when not. */
  verify: number;
  /** Set when the signed-in user administers it. */
  admin?: boolean;
  /** Set once its verification has been applied for. */
  verifyAppStatus?: number;
  district: string;
  provinceName: string;
  cityName: string;
}

/** All that is registered of it. */
export interface CorpRegistry extends CorpRecord {
  province: string;
  city: string;
  /** The code of an industry. */
  industry: string;
  business: string;
  /** The code of a staff size. */
  staffQty: number | string;
  website: string;
  /** Who registered it. */
  regUserId: string;
}

/** What a corporation is on the platform, and how one joins it. */
export interface SysTenant extends CorpRoles {
  /** Whoever joins has to name his staff account. */
  needAccount: boolean;
  /** The corporation checks staff accounts by itself: one can join at once. */
  applyCheckApi: boolean;
}

export interface FoundCorp extends Pick<
  CorpRecord,
  'corpId' | 'corpName' | 'logoImg' | 'region' | 'address'
> {
  /** The user belongs to it already. */
  inCorp: boolean;
}

export interface CorpAdmin {
  userName: string;
  faceImg: string;
}

export interface CorpMember {
  userId: string;
  nickName: string;
  faceImg: string;
  admin: boolean;
}

/** Published when what they name has changed on the server. */
export const CorpTopics = {
  List: 'app-corp-list-change',
  Info: 'app-corp-info-change',
} as const;
