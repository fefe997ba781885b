import { inject, Service } from '@angular/core';
import { CallFailure } from '../server/call';
import { TokenService } from '../server/token.service';

/** When a call had no answer for so long, the line is dead. */
const silence = 30_000;

/**
 * Uploads go out one after another: side by side they would share a weak line until all of them are
 * too late, and no list would load meanwhile.
 */
@Service()
export class UploadQueue {
  private readonly tokens = inject(TokenService);
  private last: Promise<unknown> = Promise.resolve();
  private silences = 0;

  /** Rejects with a `CallFailure`, as `send` does. */
  add<Reply>(send: () => Promise<Reply>): Promise<Reply> {
    const { silences } = this;
    const { session } = this.tokens;
    const reply = this.last.then(() => {
      if (session !== this.tokens.session) throw new CallFailure('refused', true);
      // The line died while this one waited its turn: it would only wait a minute more for nothing.
      if (silences !== this.silences) throw new CallFailure('lost');
      return this.insist(send);
    });
    this.last = reply.catch(() => undefined);
    return reply;
  }

  /** Tries up to three times, since a weak line loses single calls. What the user waits for needs no turn. */
  async insist<Reply>(send: () => Promise<Reply>): Promise<Reply> {
    for (let tries = 1; ; tries++) {
      const start = Date.now();
      try {
        return await send();
      } catch (failure) {
        if (!(failure instanceof CallFailure) || failure.reason === 'refused') throw failure;
        const isSilent = Date.now() - start >= silence;
        if (isSilent) this.silences++;
        if (isSilent || tries === 3) throw failure;
      }
    }
  }
}
