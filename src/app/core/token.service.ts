import { Service } from '@angular/core';
import type { TokenRecord } from './token';

/** Keeps the session over restarts of the app. */
@Service()
export class TokenService {
  get(): Partial<TokenRecord> {
    return JSON.parse(localStorage.getItem('token') ?? '{}') as Partial<TokenRecord>;
  }

  /** Whether there is a session that has run out; a fresh one may still be had for it. */
  expired(): boolean {
    const { expires_date = Infinity } = this.get();
    return expires_date <= Date.now();
  }

  set(record: TokenRecord): void {
    localStorage.setItem('token', JSON.stringify(record));
  }

  clear(): void {
    localStorage.removeItem('token');
  }
}
