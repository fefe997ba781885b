import { HttpContextToken, type HttpEvent, type HttpInterceptorFn } from '@angular/common/http';
import { inject, signal, untracked } from '@angular/core';
import { defer, from, lastValueFrom, retry, throwError, timer } from 'rxjs';
import { CallFailure } from './call';
import { nextTry } from './next-try';
import { TokenService } from './token.service';

export interface Need {
  /** The address of the page that needs it, or 'everywhere'. */
  page: string;
  /** Hears of the first loss. */
  lost(): void;
}

/** Marks a call that is made again until there is an answer. */
export const NEED = new HttpContextToken<Need | undefined>(() => undefined);

interface Call {
  page: string;
  /** The answer to the next call that asks the same. */
  newer?: Promise<HttpEvent<unknown>>;
}

/** The calls without an answer. Of those that ask the same it is the newest, which is made again for all. */
const open = signal<ReadonlyMap<string, Call>>(new Map());

/** Whether the page in front still waits for something that it needs. */
export function isPageWaiting(): boolean {
  return [...open().values()].some(({ page }) => page === location.href);
}

/** After this time a server that has failed is asked once more. */
const recovery = 1_000;

/**
 * Makes a call that got lost again until there is an answer, as long as it is needed. That the server
 * refuses it, or fails twice, is an answer too.
 */
export const repeatLost: HttpInterceptorFn = (request, next) => {
  const need = request.context.get(NEED);
  if (!need) return next(request);

  const tokens = inject(TokenService);
  const { session } = tokens;
  const { page, lost } = need;
  const { method, urlWithParams } = request;
  const key = [session, page, method, urlWithParams, request.serializeBody()].join(' ');
  const call: Call = { page };
  const ask = defer(() => next(request)).pipe(
    retry({
      count: 1,
      delay: (failure: CallFailure) =>
        failure.reason === 'broken' ? timer(recovery) : throwError(() => failure),
    }),
  );
  const answer = untilAnswered().finally(() => {
    if (untracked(open).get(key) !== call) return;
    open.update((calls) => new Map([...calls].filter(([, one]) => one !== call)));
  });
  const before = untracked(open).get(key);
  if (before) before.newer = answer;
  open.update((calls) => new Map(calls).set(key, call));
  return from(answer);

  async function untilAnswered(): Promise<HttpEvent<unknown>> {
    for (let tries = 1; ; tries++) {
      try {
        return await lastValueFrom(ask);
      } catch (failure) {
        if (failure instanceof CallFailure && failure.reason !== 'lost') throw failure;
      }
      if (tries === 1) lost();
      if (!call.newer) await nextTry(tries, page);
      // The user has signed out since and needn't hear of it.
      if (session !== tokens.session) throw new CallFailure('refused', true);
      if (call.newer) return call.newer;
    }
  }
};
