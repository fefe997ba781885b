import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../pages/message.service';
import { Server, type CallOptions } from '../server/server';
import { tokenRecord, type TokenReply } from '../server/token';
import { TokenService } from '../server/token.service';
import { LeftSessions } from './left-sessions';
import { StartupService } from './startup.service';
import { UserService } from './user.service';

export interface ImageCaptcha {
  captchaId: string;
  /** A data URL. */
  captchaBase64: string;
}

/** Signing in and out, and what comes before it. */
@Service()
export class LoginService {
  private readonly startup = inject(StartupService);
  private readonly server = inject(Server);
  private readonly tokens = inject(TokenService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly userService = inject(UserService);
  private readonly leftSessions = inject(LeftSessions);

  sendSmsCode(mobile: string, busy = false) {
    const options = { as: 'anyone', busy, tell: true } as const;
    return this.server.postForm('/api/auth/validate/sms-code', { mobile }, options);
  }

  getImageCaptcha() {
    const options = { as: 'anyone', needed: true } as const;
    return this.server.get<ImageCaptcha>('/api/auth/validate/imageCaptcha', options);
  }

  /** Whether the number has an account; undefined when no answer came. */
  async checkIsRegister(mobile: string): Promise<boolean | undefined> {
    const path = '/api/uas/register/checkIsRegister';
    return (await this.server.post<boolean>(path, { mobile }, { as: 'anyone' }))?.data;
  }

  /** Leads a registered number to the sign-in by SMS code, any other to the registration. */
  async getSmsCode(mobile: string): Promise<void> {
    const registered = await this.checkIsRegister(mobile);
    if (registered === undefined) return;
    const page = registered ? '/user/sms-login' : '/user/register';
    await this.nav.navigateForward(page, { queryParams: { mobile } });
  }

  changePasswordBySms(
    password: { mobile: string; smsCode: string; newPassword: string },
    options: CallOptions,
  ) {
    const path = '/api/uas/account/password/changeBySms';
    return this.server.post<unknown>(path, password, { ...options, as: 'anyone' });
  }

  /** Whether the number can sign in by this password. */
  async isPassword(mobile: string, password: string, options: CallOptions): Promise<boolean> {
    const path = '/api/auth/oauth/mobile/token';
    const asApp = { ...options, as: 'app' } as const;
    const reply = await this.server.postForm<TokenReply>(path, { mobile, password }, asApp);
    if (reply?.data) this.discard(reply.data);
    return !!reply;
  }

  /** The captcha counts only when both of its values are given. */
  loginByPassword(
    mobile: string,
    password: string,
    captchaId?: string | null,
    captchaCode?: string | null,
  ): Promise<void> {
    const captcha: Record<string, string> =
      captchaId && captchaCode ? { captchaId, captchaCode } : {};
    return this.login('/api/auth/oauth/mobile/token', { mobile, password, ...captcha });
  }

  loginBySmsCode(mobile: string, smsCode: string): Promise<void> {
    return this.login('/api/auth/oauth/sms/token', { mobile, smsCode });
  }

  /** Enters the app with a new session. */
  async afterLogin(reply: TokenReply): Promise<void> {
    // Ends the session before, so that its late answers no longer count.
    this.userService.clear();
    if (!this.tokens.set(tokenRecord(reply))) {
      void this.messages.presentToast('手机存储空间不足，退出应用后需重新登录');
    }
    this.leftSessions.forget(reply.access_token);
    await this.startup.initData();
    await this.nav.navigateRoot('/');
  }

  /** Call it while the token is still stored. */
  async logout(): Promise<void> {
    const { token } = this.tokens.get();
    if (token) await this.leftSessions.end(token);
  }

  private async login(path: string, fields: Record<string, string>): Promise<void> {
    const { session } = this.tokens;
    const reply = await this.server.postForm<TokenReply>(path, fields, { as: 'app', busy: true });
    if (!reply) return;
    if (!reply.data) return this.messages.tellLost();
    // On a slow line the user may have signed in by the other way meanwhile.
    const isSignedIn = session !== this.tokens.session && this.tokens.get().token;
    if (isSignedIn) return this.discard(reply.data);
    await this.messages.loadingWhile(this.afterLogin(reply.data));
  }

  /** Ends a session that nobody needs, unless the server has given the one in use once more. */
  private discard({ access_token }: TokenReply): void {
    if (access_token !== this.tokens.get().token) void this.leftSessions.end(access_token);
  }
}
