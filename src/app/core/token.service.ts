import { Service } from '@angular/core';
import type { TokenRecord } from './token';

/** Keeps the session over restarts of the app. */
@Service()
export class TokenService {
  get(): Partial<TokenRecord> {
    return JSON.parse(localStorage.getItem('token') ?? '{}') as Partial<TokenRecord>;
  }

  set(record: TokenRecord): void {
    localStorage.setItem('token', JSON.stringify(record));
  }

  clear(): void {
    localStorage.removeItem('token');
  }
}
