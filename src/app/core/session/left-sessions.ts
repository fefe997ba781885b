import { inject, Service } from '@angular/core';
import { localStore } from '../../platform/local-store';
import { nextTry } from '../server/next-try';
import { Server } from '../server/server';

const storeKey = 'leftSessions';

/** Sessions that the user has left, but the server hasn't ended yet: their tokens wait here for a network. */
@Service()
export class LeftSessions {
  private readonly server = inject(Server);

  async end(token: string): Promise<void> {
    store([...stored(), token]);
    await this.revoke(token);
  }

  /** Goes on with the sessions that are left from before the app's start. */
  resume(): void {
    for (const token of stored()) void this.revoke(token);
  }

  /** Call it when the server has ended the session, or given it to the user again. */
  forget(token: string): void {
    store(stored().filter((one) => one !== token));
  }

  private async revoke(token: string): Promise<void> {
    for (let tries = 1; stored().includes(token); tries++) {
      let isLost = false;
      const options = { as: 'anyone', lost: () => (isLost = true) } as const;
      await this.server.postForm('/api/auth/oauth/remove/token', { token }, options);
      if (isLost) await nextTry(tries, 'everywhere');
      else this.forget(token);
    }
  }
}

function stored(): string[] {
  return JSON.parse(localStore.get(storeKey) ?? '[]') as string[];
}

function store(tokens: string[]): void {
  localStore.set(storeKey, JSON.stringify(tokens));
}
