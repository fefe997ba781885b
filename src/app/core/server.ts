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

export interface SendOptions<Data> extends CallOptions {
  /**
   * For what may be done only once. When no answer came, and before the same is sent again, it looks
   * what the server has made of it since that time: gives that, null when there is nothing,
   * undefined when this answer is missing too.
   */
  found?: (since: number) => Promise<Data | null | undefined>;
}

/**
 * Every call resolves, with `undefined` when it failed in any way:
 * the user has been told by then what he needs to know, so callers only handle success.
 */
@Service()
export class Server {
  private readonly http = inject(HttpClient);
  private readonly messages = inject(MessageService);
  /** Since when it isn't known whether the server has taken what was sent there. */
  private readonly unsure = new Map<string, number>();

  get<Data>(path: string, options?: CallOptions) {
    const answer = this.http.get<ServerReply<Data>>(path, request(options));
    return this.call(firstValueFrom(answer), options);
  }

  /** A file's bytes, without the envelope. */
  getFile(path: string, options?: CallOptions): Promise<Blob | undefined> {
    const answer = this.http.get(path, { ...request(options), responseType: 'blob' });
    return this.call(firstValueFrom(answer), options);
  }

  /** Posts an object as JSON, a text as it is. */
  post<Data>(path: string, body: object | string = {}, options: SendOptions<Data> = {}) {
    const answer = this.http.post<ServerReply<Data>>(path, body, request(options));
    const { found } = options;
    return this.call(found ? this.sendOnce(path, answer, found) : firstValueFrom(answer), options);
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

  private async sendOnce<Data>(
    path: string,
    answer: Observable<ServerReply<Data>>,
    found: (since: number) => Promise<Data | null | undefined>,
  ): Promise<ServerReply<Data>> {
    const since = this.unsure.get(path) ?? Date.now();
    const look = async () => {
      const data = await found(since);
      if (data === undefined) throw new CallFailure(false, false);
      return data === null ? undefined : { code: 0, msg: '', data };
    };
    const send = async () => {
      this.unsure.set(path, since);
      try {
        return await firstValueFrom(answer);
      } catch (failure) {
        if (failure instanceof CallFailure && failure.refused) {
          this.unsure.delete(path);
          throw failure;
        }
        const done = await look();
        if (done) return done;
        throw failure;
      }
    };
    const reply = (this.unsure.has(path) && (await look())) || (await send());
    this.unsure.delete(path);
    return reply;
  }

  private async call<Reply>(
    reply: Promise<Reply>,
    { busy = false, tell = busy }: CallOptions = {},
  ): Promise<Reply | undefined> {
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
