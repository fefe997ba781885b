import { randomInt } from 'node:crypto';
import { records } from './records.ts';
import { refuse } from './router.ts';

interface SentCode {
  /** A phone number, or whatever else it reaches its owner by. */
  to: string;
  code: string;
  expires: number;
  triesLeft: number;
}

const lifetime = 5 * 60_000;
/** A little less than the minute that the app counts down. */
const pause = 55_000;

/** Codes by which somebody proves that he reads what is sent to him; `name` is theirs in refusals. */
export function codesNamed(name: string) {
  /** At most one for each receiver: a new code replaces the last. */
  const sent = records<SentCode>(() => []);

  function forget(to: string): void {
    const index = sent.findIndex((one) => one.to === to);
    if (index >= 0) sent.splice(index, 1);
  }

  return {
    sent,

    /** Gives the new code. The pause keeps others from filling his phone, and from guessing on. */
    send(to: string): string {
      const last = sent.find((one) => one.to === to);
      if (last && last.expires - lifetime + pause > Date.now()) {
        refuse('获取验证码过于频繁，请稍后再试！');
      }
      forget(to);
      // Some forms send it as a number, which would lose a 0 at the start.
      const code = `${randomInt(100_000, 1_000_000)}`;
      sent.push({ to, code, expires: Date.now() + lifetime, triesLeft: 5 });
      return code;
    },

    /** Refuses any but the right code, which is used up by it. */
    use(to: string, code?: string | number): void {
      const last = sent.find((one) => one.to === to);
      if (!last || last.expires < Date.now() || last.triesLeft-- <= 0) {
        refuse(`${name}已失效，请重新获取！`);
      }
      if (last.code !== `${code}`) refuse(`${name}错误！`);
      forget(to);
    },
  };
}
