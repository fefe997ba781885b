import {
  type HttpErrorResponse,
  HttpResponse,
  type HttpEvent,
  type HttpInterceptorFn,
} from '@angular/common/http';
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { catchError, mergeMap, of, throwError, type Observable } from 'rxjs';
import { environment } from '../../environments/environment';
import { Device } from '../platform/device';
import { CALLER, CallFailure } from './call';
import { closeOverlays } from './overlays';
import type { ServerReply } from './server-reply';
import { TokenService } from './token.service';
import { UserService } from './user.service';
import { uuid } from './uuid';

/** Sends a server path to the gateway, with the session, and judges the reply. */
export const httpLayer: HttpInterceptorFn = (request, next) => {
  if (!request.url.startsWith('/api/')) return next(request);

  const tokens = inject(TokenService);
  const userService = inject(UserService);
  const device = inject(Device);
  const toasts = inject(ToastController);
  const nav = inject(NavController);
  const router = inject(Router);

  const caller = request.context.get(CALLER);
  const { token } = tokens.get();
  const headers: Record<string, string> = { 'Common-Params': JSON.stringify(commonParams()) };
  if (caller === 'app') {
    headers['Authorization'] =
      `Basic ${btoa(`${environment.client_id}:${environment.client_secret}`)}`;
  } else if (caller === 'user' && token) {
    headers['Authorization'] = `Bearer ${token}`;
  }
  const url = environment.server_url + request.url;

  return next(request.clone({ url, setHeaders: headers })).pipe(
    catchError((failure: HttpErrorResponse) => throwError(() => judge(failure))),
    mergeMap(refuseCode),
  );

  function commonParams() {
    return {
      corpId: userService.currentCorp().corpId,
      appId: 10001,
      retryFlag: '0',
      tranId: uuid(),
      h5Version: environment.h5_version,
      coreVersion: environment.core_version,
      ...device.info,
      lat: localStorage.getItem('current_pos_lat') ?? '',
      lon: localStorage.getItem('current_pos_lon') ?? '',
    };
  }

  function judge(failure: HttpErrorResponse): CallFailure {
    switch (failure.status) {
      case 401:
        // Of several calls with the same token only the first ends the session.
        if (token && token === tokens.get().token) endSession();
        return new CallFailure(true);
      case 403:
        toast('访问未经授权，已被禁止。');
        return new CallFailure(true);
      default:
        console.warn('exception:', failure.status, failure.message);
        return new CallFailure(false);
    }
  }

  function endSession(): void {
    if (!['/', '/user/login'].includes(router.url)) toast('未登录或登录已过期，请重新登录。');
    tokens.clear();
    userService.clear();
    closeOverlays();
    void nav.navigateRoot('/user/login');
  }

  function refuseCode(event: HttpEvent<unknown>): Observable<HttpEvent<unknown>> {
    if (!(event instanceof HttpResponse) || event.body === null) return of(event);
    if (event.body instanceof Blob) return of(event);
    const { code, msg } = event.body as ServerReply<unknown>;
    if (code === 0) return of(event);
    toast(msg);
    return throwError(() => new CallFailure(true, msg));
  }

  async function toast(message: string): Promise<void> {
    const shown = await toasts.create({ message, duration: 2000, position: 'top' });
    await shown.present();
  }
};
