import { Service } from '@angular/core';
import { localStore } from '../../platform/local-store';
import type { TokenRecord } from './token';

/** Keeps the session over restarts of the app. */
@Service()
export class TokenService {
  /** Another number after each end of a session: what was asked in the one before no longer counts. */
  session = 0;

  get(): Partial<TokenRecord> {
    return JSON.parse(localStore.get('token') ?? '{}') as Partial<TokenRecord>;
  }

  /** Whether there is a session that has run out; a fresh one may still be had for it. */
  expired(): boolean {
    const { expires_date = Infinity } = this.get();
    return expires_date <= Date.now();
  }

  /** Changes what is known of the session; false when it won't outlive the app. */
  set(record: Partial<TokenRecord>): boolean {
    return localStore.set('token', JSON.stringify({ ...this.get(), ...record }));
  }

  clear(): void {
    this.session++;
    localStore.remove('token');
  }
}
