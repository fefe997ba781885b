import { records } from './records.ts';
import { refuse } from './router.ts';

/** An account or a corporation. */
interface Owner {
  /** Empty while it has none. */
  password: string;
}

/** After so many wrong passwords in a row, the next try has to wait. */
const most = 10;
const pause = 15 * 60_000;

export const failures = records<{ owner: Owner; inRow: number; last: number }>(() => []);

function failuresOf(owner: Owner) {
  const known = failures.find((one) => one.owner === owner);
  if (known) return known;
  const none = { owner, inRow: 0, last: 0 };
  failures.push(none);
  return none;
}

/** How many wrong passwords were tried since the last right one. */
export function wrongInRow(owner: Owner): number {
  return failuresOf(owner).inRow;
}

/** Refuses with the text unless one of those given is right. */
export function checkPassword(owner: Owner, given: readonly unknown[], text: string): void {
  const failed = failuresOf(owner);
  const minutes = Math.ceil((failed.last + pause - Date.now()) / 60_000);
  if (failed.inRow >= most && minutes > 0) refuse(`密码错误次数过多，请${minutes}分钟后再试！`);
  // Without a password, an empty one isn't right either.
  const isRight = !!owner.password && given.includes(owner.password);
  Object.assign(failed, { inRow: isRight ? 0 : failed.inRow + 1, last: Date.now() });
  if (!isRight) refuse(text);
}

/** A new password also ends the wait after wrong ones. */
export function setPassword(owner: Owner, password: string): void {
  owner.password = password;
  failuresOf(owner).inRow = 0;
}
