import { HttpClient, HttpContext, HttpParams } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { CALLER, CallFailure, type Caller } from './call';
import { MessageService } from './message.service';
import type { ServerReply } from './server-reply';

export interface CallOptions {
  /** Shows the loading overlay until the call has ended, and tells the user when no answer came. */
  busy?: boolean;
  /** Tells the user too, but shows no overlay. */
  tell?: boolean;
  /** In whose name; the signed-in user's when left out. */
  as?: Caller;
}

/**
 * Every call resolves, with `undefined` when it failed in any way:
 * the user has been told by then what he needs to know, so callers only handle success.
 */
@Service()
export class Server {
  private readonly http = inject(HttpClient);
  private readonly messages = inject(MessageService);

  get<Data>(path: string, options?: CallOptions) {
    return this.call(this.http.get<ServerReply<Data>>(path, request(options)), options);
  }

  /** A file's bytes, without the envelope. */
  getFile(path: string, options?: CallOptions): Promise<Blob | undefined> {
    const answer = this.http.get(path, { ...request(options), responseType: 'blob' });
    return this.call(answer, options);
  }

  /** Posts an object as JSON, a text as it is. */
  post<Data>(path: string, body: object | string = {}, options?: CallOptions) {
    return this.call(this.http.post<ServerReply<Data>>(path, body, request(options)), options);
  }

  /** Posts the fields URL-encoded. */
  postForm<Data>(path: string, fields: Record<string, string | number>, options?: CallOptions) {
    return this.post<Data>(path, new HttpParams({ fromObject: fields }), options);
  }

  /** Posts the fields as multipart, files among them. */
  postParts<Data>(path: string, fields: Record<string, string | Blob>, options?: CallOptions) {
    const body = new FormData();
    for (const [name, value] of Object.entries(fields)) body.append(name, value);
    return this.post<Data>(path, body, options);
  }

  private async call<Reply>(
    answer: Observable<Reply>,
    { busy = false, tell = busy }: CallOptions = {},
  ): Promise<Reply | undefined> {
    const reply = firstValueFrom(answer);
    try {
      return await (busy ? this.messages.loadingWhile(reply) : reply);
    } catch (failure) {
      const told = failure instanceof CallFailure && failure.told;
      if (tell && !told) void this.messages.presentToast('网络异常，请稍后重试');
      return undefined;
    }
  }
}

function request({ as = 'user' }: CallOptions = {}) {
  return { context: new HttpContext().set(CALLER, as) };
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
