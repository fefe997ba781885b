import { randomUUID } from 'node:crypto';
import { readJson } from './read-json.ts';
import { records } from './records.ts';
import { hour } from './world/days.ts';
import { roles } from './world/roles.ts';
import { users, type User } from './world/users.ts';

/** Who calls, and for which corporation. */
export interface Session {
  user: User;
  /** Empty when the user doesn't belong to the corporation that the call names. */
  corpId: string;
  rights: readonly string[];
  /** The sign-in with which the session began; a renewed session keeps it. */
  origin: string;
}

interface Token {
  /** The sign-in with which the session began: signing out ends all tokens that came from it. */
  origin: string;
  access_token: string;
  refresh_token: string;
  userId: string;
  expires: number;
  /** From then on the user has to sign in again. */
  refreshExpires: number;
}

const lifetime = 7200;
const refreshLifetime = 30 * 24 * hour;

export const tokens = records<Token>(() => []);

/** Opens a session; gives what the app stores of it. */
export function signIn({ userId }: User, origin: string = randomUUID()) {
  const pair = { access_token: randomUUID(), refresh_token: randomUUID() };
  const now = Date.now();
  const ends = { expires: now + lifetime * 1000, refreshExpires: now + refreshLifetime };
  tokens.push({ ...pair, ...ends, origin, userId });
  return { ...pair, expires_in: lifetime, scope: 'mobile' };
}

/** The old pair stays valid: calls that are under way carry it, and the answer may get lost. */
export function refresh(refreshToken?: string) {
  const token = tokens.find(({ refresh_token }) => refresh_token === refreshToken);
  const user = users.find(({ userId }) => userId === token?.userId);
  return token && user && token.refreshExpires > Date.now()
    ? signIn(user, token.origin)
    : undefined;
}

export function signOut(accessToken?: string): void {
  const origin = tokens.find(({ access_token }) => access_token === accessToken)?.origin;
  end((token) => token.origin === origin);
}

/** Ends the sessions of an account, but for the one in which the call came. */
export function signOutElsewhere({ userId }: User, own?: Session): void {
  end((token) => token.userId === userId && token.origin !== own?.origin);
}

function end(isMeant: (token: Token) => boolean): void {
  tokens.splice(0, tokens.length, ...tokens.filter((token) => !isMeant(token)));
}

/** Undefined without a valid token; no rights in a corporation that the user doesn't belong to. */
export function sessionOf(authorization = '', commonParams = '{}'): Session | undefined {
  const token = tokens.find(({ access_token }) => authorization === `Bearer ${access_token}`);
  if (!token || token.expires < Date.now()) return undefined;
  const user = users.find(({ userId }) => userId === token.userId);
  if (!user) return undefined;
  const { corpId } = readJson<{ corpId?: string }>(commonParams);
  const corp = user.corps.find((one) => one.corpId === corpId);
  const rights = corp ? roles[corp.role] : [];
  return { user, corpId: corp?.corpId ?? '', rights, origin: token.origin };
}
