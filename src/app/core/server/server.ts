import { HttpClient, HttpContext, HttpParams } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom, fromEvent, takeUntil, type Observable } from 'rxjs';
import { MessageService } from '../pages/message.service';
import { CALLER, CallFailure, CORP, QUIET, type Caller } from './call';
import { isOn } from './next-try';
import { NEED } from './repeat-lost';
import type { ServerReply } from './server-reply';

export interface CallOptions {
  /** Shows the loading overlay until the call has ended, and tells the user when no answer came. */
  busy?: boolean;
  /** Tells the user too, but shows no overlay. */
  tell?: boolean;
  /**
   * For what a screen can't do without: a lost call is made again until there is an answer, so `undefined`
   * means that the server refuses or fails to tell. `true` does so while the user is on the present page,
   * an address while he is on that one, 'everywhere' always. With `tell`, he hears of the first loss.
   */
  needed?: boolean | string;
  /** Runs when no answer came; of a needed call, at the first loss. */
  lost?: () => void;
  /** Runs when the server says no, but not when it fails itself. */
  refused?: () => void;
  /** In whose name; the signed-in user's when left out. */
  as?: Caller;
  /** For another corporation than the current one. */
  corpId?: string;
  /** The user isn't told when the server refuses the call. */
  quiet?: boolean;
  /** Gives the call up: the user hears nothing of it. */
  signal?: AbortSignal;
}

/**
 * Every call resolves, with `undefined` when it failed in any way. By then the user has been told what he
 * needs to know, so callers only handle success.
 */
@Service()
export class Server {
  private readonly http = inject(HttpClient);
  private readonly messages = inject(MessageService);

  get<Data>(path: string, options?: CallOptions) {
    const answer = this.http.get<ServerReply<Data>>(path, this.request(options));
    return this.call(answer, options);
  }

  /** Deletes what the path names. */
  delete(path: string, options?: CallOptions) {
    const answer = this.http.delete<ServerReply<unknown>>(path, this.request(options));
    return this.call(answer, options);
  }

  /** A file's bytes, without the envelope. */
  getFile(path: string, options?: CallOptions): Promise<Blob | undefined> {
    const answer = this.http.get(path, { ...this.request(options), responseType: 'blob' });
    return this.call(answer, options);
  }

  /** Posts an object as JSON, a text or a blob as it is. */
  post<Data>(path: string, body: object | string = {}, options?: CallOptions) {
    const answer = this.http.post<ServerReply<Data>>(path, body, this.request(options));
    return this.call(answer, options);
  }

  /** Posts the fields URL-encoded. */
  postForm<Data>(path: string, fields: Record<string, string | number>, options?: CallOptions) {
    return this.post<Data>(path, new HttpParams({ fromObject: fields }), options);
  }

  /** Posts the fields as multipart, files among them. */
  postParts<Data>(path: string, fields: Record<string, string | Blob>, options?: CallOptions) {
    return this.post<Data>(path, multipart(fields), options);
  }

  private async call<Reply>(
    answer: Observable<Reply>,
    { busy = false, tell = busy, needed, lost, signal, ...options }: CallOptions = {},
  ): Promise<Reply | undefined> {
    try {
      const reply = firstValueFrom(
        signal ? answer.pipe(takeUntil(fromEvent(signal, 'abort'))) : answer,
      );
      return await (busy ? this.messages.loadingWhile(reply) : reply);
    } catch (failure) {
      if (signal?.aborted) return undefined;
      const { reason, isTold } = failure instanceof CallFailure ? failure : new CallFailure('lost');
      if (reason === 'refused') options.refused?.();
      else if (!needed) lost?.();
      if (tell && !isTold && !needed) this.messages.tellLost();
      return undefined;
    }
  }

  private request({ as = 'user', corpId, needed, quiet = false, ...options }: CallOptions = {}) {
    const context = new HttpContext().set(CALLER, as).set(CORP, corpId).set(QUIET, quiet);
    if (needed) {
      const page = needed === true ? location.href : needed;
      const lost = () => {
        options.lost?.();
        // On another page the user would think that it is about what he does there.
        if (options.tell && isOn(page)) this.messages.tellLost();
      };
      context.set(NEED, { page, lost });
    }
    return { context };
  }
}

export function multipart(fields: Record<string, string | Blob>): FormData {
  const body = new FormData();
  for (const [name, value] of Object.entries(fields)) body.append(name, value);
  return body;
}

/** Builds a server path: path`/api/tool/loan/${loanId}`. Whatever a value holds, it stays one piece. */
export function path(texts: TemplateStringsArray, ...values: (string | number)[]): string {
  return String.raw({ raw: texts }, ...values.map(encodePiece));
}

function encodePiece(value: string | number): string {
  const piece = encodeURIComponent(value);
  // Browsers climb out of the path on these two even when they are encoded.
  if (piece === '.' || piece === '..') throw new Error(`"${piece}" is no piece of a path`);
  return piece;
}
