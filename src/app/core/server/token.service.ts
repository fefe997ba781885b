import { Service } from '@angular/core';
import { localStore } from '../../platform/local-store';
import type { TokenRecord } from './token';

/** Keeps the session over restarts of the app. */
@Service()
export class TokenService {
  /** Grows when a session ends: answers to calls of an earlier session no longer count. */
  session = 0;

  get(): Partial<TokenRecord> {
    return JSON.parse(localStore.get('token') ?? '{}') as Partial<TokenRecord>;
  }

  /** Whether there is a session that has run out; it may still be renewed. */
  expired(): boolean {
    const { expires_date = Infinity } = this.get();
    return expires_date <= Date.now();
  }

  /** Changes the stored session; false when the phone has no room, and it will end with the app. */
  set(record: Partial<TokenRecord>): boolean {
    return localStore.set('token', JSON.stringify({ ...this.get(), ...record }));
  }

  clear(): void {
    this.session++;
    localStore.remove('token');
  }
}
