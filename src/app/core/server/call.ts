import { HttpContextToken } from '@angular/common/http';

/** In whose name a call goes out: the signed-in user's, nobody's, or the app's own. */
export type Caller = 'user' | 'anyone' | 'app';

export const CALLER = new HttpContextToken<Caller>(() => 'user');

/** The corporation for which a call is made; left out, it is the one that is current at that moment. */
export const CORP = new HttpContextToken<string | undefined>(() => undefined);

/** The user isn't told when the server refuses the call. */
export const QUIET = new HttpContextToken<boolean>(() => false);

/** Hears how much of an upload has gone out, from 0 to 1. */
export type Progress = (share: number) => void;

export const PROGRESS = new HttpContextToken<Progress>(() => () => undefined);

/** Why a call gave no reply. */
export class CallFailure {
  /**
   * `refused`: the server has said no. `broken`: it has failed itself, and may have taken what was sent all
   * the same. `lost`: the call or its answer got lost. `isTold`: the user knows already.
   */
  constructor(
    readonly reason: 'refused' | 'broken' | 'lost',
    readonly isTold = false,
  ) {}
}
