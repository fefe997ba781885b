import {
  HttpEventType,
  HttpResponse,
  type HttpErrorResponse,
  type HttpEvent,
  type HttpInterceptorFn,
} from '@angular/common/http';
import { inject } from '@angular/core';
import { catchError, from, mergeMap, timeout } from 'rxjs';
import { environment } from '../../../environments/environment';
import { Device } from '../../platform/device';
import { localStore } from '../../platform/local-store';
import { MessageService } from '../pages/message.service';
import { CALLER, CallFailure, CORP, PROGRESS, QUIET } from '../server/call';
import type { ServerReply } from '../server/server-reply';
import { TokenService } from '../server/token.service';
import { uuid } from '../texts/uuid';
import { AutoLoginService } from './auto-login.service';
import { SessionEnd } from './session-end';
import { StartupService } from './startup.service';
import { UserService } from './user.service';

const unknownCause = '未可知错误，大部分是由于后端不支持CORS或无效配置引起';

/** How long a call may be silent: on a dead line the browser itself would wait for ever. */
const patience = 60_000;

/** Answers that don't come from the server itself: it wasn't reached, or is asked too often. */
const lostOnTheWay = [408, 429, 502, 503, 504];
/** 413: the server takes no file of this size. */
const refusals = [400, 401, 403, 413];

/** What belongs to a corporation: for a call that names none, the server finds nothing. */
const ofCorp = /^\/api\/(wendro|device|wms)\/|\/(listColleague|listCorpUser|corp-user\/query)$/;

/** Sends a server path to the gateway, with the session, and judges the reply. */
export const httpLayer: HttpInterceptorFn = (request, next) => {
  if (!request.url.startsWith('/api/')) return next(request);

  const tokens = inject(TokenService);
  const autoLogin = inject(AutoLoginService);
  const sessionEnd = inject(SessionEnd);
  const startup = inject(StartupService);
  const userService = inject(UserService);
  const device = inject(Device);
  const messages = inject(MessageService);
  const { context } = request;
  const caller = context.get(CALLER);
  const { session } = tokens;
  // The user may change to another corporation before the call goes out or is made again.
  context.set(CORP, context.get(CORP) ?? userService.corpId());

  const lacksCorp = !context.get(CORP) && ofCorp.test(request.url);
  return caller === 'user' && tokens.get().token && (tokens.expired() || lacksCorp)
    ? from(prepare()).pipe(mergeMap(send))
    : send();

  /** A phone that has slept wakes up with an old token, and on a bad line the corporation comes late. */
  async function prepare(): Promise<void> {
    // With the old token the server would end a session that can still be renewed.
    const isRenewed = !tokens.expired() || (await autoLogin.refresh());
    const isReady = isRenewed && (!lacksCorp || (await startup.isCorpKnown()));
    if (isLate()) throw new CallFailure('refused', true);
    // Whatever the cause, nothing was sent, and it may be asked for again.
    if (!isReady) throw new CallFailure('lost');
    context.set(CORP, context.get(CORP) ?? userService.corpId());
  }

  function send() {
    const { token } = tokens.get();
    const { server_url, client_id, client_secret } = environment;
    const headers: Record<string, string> = { 'Common-Params': JSON.stringify(commonParams()) };
    if (caller === 'app')
      headers['Authorization'] = `Basic ${btoa(`${client_id}:${client_secret}`)}`;
    if (caller === 'user' && token) headers['Authorization'] = `Bearer ${token}`;

    const url = server_url + request.url;
    return next(request.clone({ url, setHeaders: headers, reportProgress: true })).pipe(
      timeout({ each: patience }),
      catchError(async (failure: HttpErrorResponse) => {
        throw await judge(failure, token);
      }),
      mergeMap(refuseCode),
    );
  }

  function commonParams() {
    return {
      corpId: context.get(CORP),
      appId: 10001,
      retryFlag: '0',
      tranId: uuid(),
      h5Version: environment.h5_version,
      coreVersion: environment.core_version,
      ...device.info,
      lat: localStore.get('current_pos_lat') ?? '',
      lon: localStore.get('current_pos_lon') ?? '',
    };
  }

  /** Whether the user has signed out since: the next one mustn't get his answers. */
  function isLate(): boolean {
    return caller === 'user' && session !== tokens.session;
  }

  async function judge(
    { status, message }: HttpErrorResponse,
    token?: string,
  ): Promise<CallFailure> {
    const isTokenRefused = status === 401 && caller === 'user';
    // The next token may still be on its way.
    if (isTokenRefused) await autoLogin.refreshing;
    if (isLate()) return new CallFailure('refused', true);
    if (isTokenRefused) {
      // The session was renewed meanwhile: with its new token the call can be made again.
      if (token !== tokens.get().token) return new CallFailure('lost');
      void sessionEnd.run();
      return new CallFailure('refused', true);
    }
    if (status === 403) void messages.presentToast('访问未经授权，已被禁止。', 2000);
    const cause = [403, 404, 500].includes(status) ? 'exception:' : unknownCause;
    console.warn(cause, status, message);
    if (refusals.includes(status)) return new CallFailure('refused', [401, 403].includes(status));
    const isBroken = status >= 400 && !lostOnTheWay.includes(status);
    return new CallFailure(isBroken ? 'broken' : 'lost');
  }

  async function refuseCode(event: HttpEvent<unknown>): Promise<HttpEvent<unknown>> {
    if (event.type === HttpEventType.UploadProgress) {
      context.get(PROGRESS)(event.loaded / (event.total ?? Infinity));
    }
    if (!(event instanceof HttpResponse)) return event;
    if (isLate()) throw new CallFailure('refused', true);
    if (event.body === null) return event.clone({ body: {} });
    const { code, msg } = await envelope(event.body);
    if (code === 0) {
      dropNulls(event.body);
      return event;
    }
    if (msg && !context.get(QUIET)) void messages.presentToast(msg, 2000);
    throw new CallFailure(code === undefined ? 'lost' : 'refused', !!msg);
  }
};

/** A file comes without an envelope, but its refusal is one, as text. */
async function envelope(body: unknown): Promise<Partial<ServerReply<unknown>>> {
  if (!(body instanceof Blob)) return body ?? {};
  return body.type === 'image/jpeg' ? { code: 0 } : JSON.parse(await body.text());
}

/** Removes the fields that hold null, so that defaults work everywhere: `({ list = [] }) => …` */
function dropNulls(record: unknown): void {
  if (!record || typeof record !== 'object' || record instanceof Blob) return;
  for (const [key, value] of Object.entries(record)) {
    if (value === null && !Array.isArray(record)) Reflect.deleteProperty(record, key);
    else dropNulls(value);
  }
}
