import { randomUUID } from 'node:crypto';
import { readJson } from './read-json.ts';
import { records } from './records.ts';
import { roles } from './world/roles.ts';
import { users, type User } from './world/users.ts';

/** Who calls, and for which corporation. */
export interface Session {
  user: User;
  /** Empty when the user doesn't belong to the corporation that the call names. */
  corpId: string;
  rights: readonly string[];
}

interface Token {
  /** The signing in from which it descends; signing out ends all of these. */
  origin: string;
  access_token: string;
  refresh_token: string;
  userId: string;
  expires: number;
}

const lifetime = 7200;

export const tokens = records<Token>(() => []);

/** Opens a session; gives what the app stores of it. */
export function signIn({ userId }: User, origin: string = randomUUID()) {
  const pair = { access_token: randomUUID(), refresh_token: randomUUID() };
  tokens.push({ ...pair, origin, userId, expires: Date.now() + lifetime * 1000 });
  return { ...pair, expires_in: lifetime, scope: 'mobile' };
}

export function signOut(accessToken?: string): void {
  const origin = tokens.find(({ access_token }) => access_token === accessToken)?.origin;
  tokens.splice(0, tokens.length, ...tokens.filter((token) => token.origin !== origin));
}

/** Undefined without a valid token; no rights in a corporation that the user doesn't belong to. */
export function sessionOf(authorization = '', commonParams = '{}'): Session | undefined {
  const token = tokens.find(({ access_token }) => authorization === `Bearer ${access_token}`);
  if (!token || token.expires < Date.now()) return undefined;
  const user = users.find(({ userId }) => userId === token.userId);
  if (!user) return undefined;
  const { corpId } = readJson<{ corpId?: string }>(commonParams);
  const corp = user.corps.find((one) => one.corpId === corpId);
  return { user, corpId: corp?.corpId ?? '', rights: corp ? roles[corp.role] : [] };
}
