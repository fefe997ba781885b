import { HttpClient, HttpContext, HttpParams } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '../../../environments/environment';
import { onResume } from '../../platform/app-state';
import { CALLER, CallFailure } from '../server/call';
import type { ServerReply } from '../server/server-reply';
import { tokenRecord, type TokenReply } from '../server/token';
import { TokenService } from '../server/token.service';

const checkEvery = 590_000;
const refreshBefore = 600_000;

/** Keeps the session from expiring while the app is in use. */
@Service()
export class AutoLoginService {
  private readonly http = inject(HttpClient);
  private readonly tokens = inject(TokenService);
  /** Set while an answer is on its way. */
  refreshing?: Promise<boolean>;

  /**
   * Puts a fresh session in place of the stored one, which stays after a failure. Gives whether an answer
   * came.
   */
  refresh(): Promise<boolean> {
    // A refresh token serves once, so all who ask meanwhile wait for the same answer.
    return (this.refreshing ??= this.refreshToken().finally(() => (this.refreshing = undefined)));
  }

  initIntervalJob(): void {
    const check = () => {
      const { expires_date } = this.tokens.get();
      if (expires_date && Date.now() + refreshBefore >= expires_date) void this.refresh();
    };
    setInterval(check, checkEvery);
    // Timers stand still while the phone sleeps.
    onResume(check);
  }

  private async refreshToken(): Promise<boolean> {
    const { token, refresh_token } = this.tokens.get();
    if (!refresh_token) return true;
    const { client_id, client_secret } = environment;
    const fields = { grant_type: 'refresh_token', client_id, client_secret, refresh_token };
    const answer = this.http.post<ServerReply<TokenReply>>(
      '/api/auth/oauth/token',
      new HttpParams({ fromObject: fields }),
      { context: new HttpContext().set(CALLER, 'anyone') },
    );
    try {
      const { data } = await firstValueFrom(answer);
      // The user may have signed out or in anew meanwhile.
      if (token === this.tokens.get().token) this.tokens.set(tokenRecord(data));
      return true;
    } catch (failure) {
      return failure instanceof CallFailure && failure.reason === 'refused';
    }
  }
}
