import { randomInt } from 'node:crypto';
import { records } from './records.ts';
import { refuse } from './router.ts';

interface SentCode {
  /** A phone number, or another address. */
  to: string;
  code: string;
  expires: number;
  triesLeft: number;
}

const lifetime = 5 * 60_000;
/** A little less than the minute that the app counts down. */
const pause = 55_000;

/** Codes that are sent to an address, to prove that it is the user's. `name`: what refusals call them. */
export function codesNamed(name: string) {
  /** At most one for each receiver: a new code replaces the last. */
  const sent = records<SentCode>(() => []);

  function forget(to: string): void {
    const index = sent.findIndex((one) => one.to === to);
    if (index >= 0) sent.splice(index, 1);
  }

  return {
    sent,

    /** Gives a new code, but not too often: others could fill the user's phone, or go on guessing. */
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

    /** Refuses a wrong code. The right one can't be used again. */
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
