import { HttpContextToken, type HttpEvent, type HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { catchError, lastValueFrom } from 'rxjs';
import { CallFailure } from './call';
import { nextTry } from './next-try';
import { TokenService } from './token.service';

export interface Need {
  /** Also on other pages than the one that asked. */
  everywhere: boolean;
  /** Hears of the first loss. */
  lost(): void;
}

/** For a call without whose answer something is missing. */
export const NEED = new HttpContextToken<Need | undefined>(() => undefined);

/** One for all who ask for the same on a page. */
const repeats = new Map<string, Promise<HttpEvent<unknown>>>();

/** Makes a call that got lost again until there is an answer, as long as it is needed. */
export const repeatLost: HttpInterceptorFn = (request, next) => {
  const need = request.context.get(NEED);
  if (!need) return next(request);

  const tokens = inject(TokenService);
  const { session } = tokens;
  const page = need.everywhere ? null : location.href;
  const { method, urlWithParams } = request;
  const key = [session, page, method, urlWithParams, request.serializeBody()].join(' ');

  return next(request).pipe(
    catchError((failure) => {
      if (isRefused(failure)) throw failure;
      need.lost();
      const repeat = repeats.get(key) ?? untilAnswered().finally(() => repeats.delete(key));
      repeats.set(key, repeat);
      return repeat;
    }),
  );

  async function untilAnswered(): Promise<HttpEvent<unknown>> {
    for (let tries = 1; ; tries++) {
      await nextTry(tries, page);
      // Whoever has signed out since needn't hear of it.
      if (session !== tokens.session) throw new CallFailure(true, true);
      try {
        return await lastValueFrom(next(request));
      } catch (failure) {
        if (isRefused(failure)) throw failure;
      }
    }
  }
};

function isRefused(failure: unknown): boolean {
  return failure instanceof CallFailure && failure.refused;
}
