import { HttpContextToken } from '@angular/common/http';

/** In whose name a call goes out: the signed-in user's, nobody's, or the app's own. */
export type Caller = 'user' | 'anyone' | 'app';

export const CALLER = new HttpContextToken<Caller>(() => 'user');

/** For which corporation a call is made, however late it goes out: the current one when left out. */
export const CORP = new HttpContextToken<string | undefined>(() => undefined);

/** For a question whose refusal is an answer: the user doesn't read it. */
export const QUIET = new HttpContextToken<boolean>(() => false);

/** Hears how much of an upload has gone out, from 0 to 1. */
export type Progress = (share: number) => void;

export const PROGRESS = new HttpContextToken<Progress>(() => () => undefined);

/** Why a call gave no reply. */
export class CallFailure {
  /**
   * `told`: whether the user knows already. `refused`: the server has said no. `broken`: it has failed
   * itself, and may have taken what was sent all the same. Else something got lost.
   */
  constructor(
    readonly told: boolean,
    readonly refused: boolean,
    readonly broken = false,
  ) {}
}
