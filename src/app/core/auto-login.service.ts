import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { onResume } from '../platform/app-state';
import { Server } from './server';
import { tokenRecord, type TokenReply } from './token';
import { TokenService } from './token.service';

const checkEvery = 590_000;
const refreshBefore = 600_000;

/** Keeps the session from expiring while the app is in use. */
@Service()
export class AutoLoginService {
  private readonly server = inject(Server);
  private readonly tokens = inject(TokenService);
  private refreshing?: Promise<void>;

  /** Puts a fresh session in place of the stored one; a failure leaves it as it is. */
  refresh(): Promise<void> {
    // A refresh token serves once, so all who ask meanwhile wait for the same answer.
    return (this.refreshing ??= this.refreshToken().finally(() => (this.refreshing = undefined)));
  }

  initIntervalJob(): void {
    const check = () => {
      const { expires_date } = this.tokens.get();
      if (expires_date && Date.now() + refreshBefore >= expires_date) void this.refresh();
    };
    setInterval(check, checkEvery);
    // Timers sleep with the phone.
    onResume(check);
  }

  private async refreshToken(): Promise<void> {
    const { token, refresh_token } = this.tokens.get();
    if (!refresh_token) return;
    const { client_id, client_secret } = environment;
    const reply = await this.server.postForm<TokenReply>(
      '/api/auth/oauth/token',
      { grant_type: 'refresh_token', client_id, client_secret, refresh_token },
      { as: 'anyone' },
    );
    // The user may have signed out or in anew meanwhile.
    if (reply && token === this.tokens.get().token) this.tokens.set(tokenRecord(reply.data));
  }
}
