import { HttpClient, HttpContext, HttpParams } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter, firstValueFrom, type Observable } from 'rxjs';
import { CALLER, CallFailure, PROGRESS, QUIET, type Caller, type Progress } from './call';
import { inTime } from './in-time';
import { MessageService } from './message.service';
import { NEED } from './repeat-lost';
import type { ServerReply } from './server-reply';

export interface CallOptions {
  /** Shows the loading overlay until the call has ended, and tells the user when no answer came. */
  busy?: boolean;
  /** Tells the user too, but shows no overlay. */
  tell?: boolean;
  /**
   * For what a screen can't do without: a call that gets lost is made again until there is an answer,
   * while the user is on the page that asked, on the one of that address, or everywhere. With `tell`,
   * he hears of the first loss.
   */
  needed?: boolean | string;
  /** Runs when no answer came; of a needed call, at the first loss. */
  lost?: () => void;
  /** In whose name; the signed-in user's when left out. */
  as?: Caller;
  /** For a question whose refusal is an answer: the user needn't read it. */
  quiet?: boolean;
  /** For an upload that shows how far it is. */
  progress?: Progress;
  /** For a text that isn't plain, such as JSON that the screen has written itself. */
  contentType?: string;
}

export interface SendOptions<Data> extends CallOptions {
  /**
   * For what may be done only once: looks what the server has of it. It runs when no answer came, and
   * on the same page once more before anything else is sent there. Gives what the answer would have
   * held, null when the server has nothing, undefined when this answer is missing too.
   * `since`: when the first of these tries began, a little earlier for the sake of the clocks.
   */
  found?: (since: number) => Promise<Data | null | undefined>;
}

/** By how much the server's clock may be behind the phone's. */
const clockDifference = 10_000;

/** The user has waited for the answer itself before. */
const lookTime = 20_000;

/**
 * Every call resolves, with `undefined` when it failed in any way:
 * the user has been told by then what he needs to know, so callers only handle success.
 */
@Service()
export class Server {
  private readonly http = inject(HttpClient);
  private readonly messages = inject(MessageService);
  /** Since when it isn't known whether the server has taken what was sent to an address. */
  readonly unsure = new Map<string, number>();

  constructor() {
    // What is sent from another page is another thing.
    inject(Router)
      .events.pipe(filter((event) => event instanceof NavigationStart))
      .subscribe(() => this.unsure.clear());
  }

  get<Data>(path: string, options?: SendOptions<Data>) {
    const answer = this.http.get<ServerReply<Data>>(path, this.request(options));
    return this.call(this.send(path, answer, options), options);
  }

  /** Deletes what the path names. */
  delete(path: string, options?: SendOptions<unknown>) {
    const answer = this.http.delete<ServerReply<unknown>>(path, this.request(options));
    return this.call(this.send(path, answer, options), options);
  }

  /** A file's bytes, without the envelope. */
  getFile(path: string, options?: CallOptions): Promise<Blob | undefined> {
    const answer = this.http.get(path, { ...this.request(options), responseType: 'blob' });
    return this.call(firstValueFrom(answer), options);
  }

  /** Posts an object as JSON, a text as it is. */
  post<Data>(path: string, body: object | string = {}, options?: SendOptions<Data>) {
    const answer = this.http.post<ServerReply<Data>>(path, body, this.request(options));
    return this.call(this.send(path, answer, options), options);
  }

  /** Posts the fields URL-encoded. */
  postForm<Data>(
    path: string,
    fields: Record<string, string | number>,
    options?: SendOptions<Data>,
  ) {
    return this.post<Data>(path, new HttpParams({ fromObject: fields }), options);
  }

  /** Posts the fields as multipart, files among them. */
  postParts<Data>(path: string, fields: Record<string, string | Blob>, options?: CallOptions) {
    return this.post<Data>(path, multipart(fields), options);
  }

  /** With `found`, nothing is sent while the server may already have it. */
  private async send<Data>(
    path: string,
    answer: Observable<ServerReply<Data>>,
    { found }: SendOptions<Data> = {},
  ): Promise<ServerReply<Data>> {
    if (!found) return firstValueFrom(answer);
    const unsure = this.unsure.get(path);
    const since = unsure ?? Date.now() - clockDifference;
    const look = async () => {
      const data = await inTime(found(since), lookTime);
      if (data === undefined) throw new CallFailure(false, false);
      if (data === null) return undefined;
      this.unsure.delete(path);
      return { code: 0, msg: 'OK', data };
    };

    const before = unsure && (await look());
    if (before) return before;
    this.unsure.set(path, since);
    try {
      const reply = await firstValueFrom(answer);
      this.unsure.delete(path);
      return reply;
    } catch (failure) {
      const refused = failure instanceof CallFailure && failure.refused;
      if (refused) this.unsure.delete(path);
      const after = !refused && (await look());
      if (after) return after;
      throw failure;
    }
  }

  private async call<Reply>(
    reply: Promise<Reply>,
    { busy = false, tell = busy, needed, lost }: CallOptions = {},
  ): Promise<Reply | undefined> {
    try {
      return await (busy ? this.messages.loadingWhile(reply) : reply);
    } catch (failure) {
      const { told, refused } =
        failure instanceof CallFailure ? failure : new CallFailure(false, false);
      if (!refused && !needed) lost?.();
      if (tell && !told) this.messages.tellLost();
      return undefined;
    }
  }

  private request({
    as = 'user',
    progress,
    contentType,
    needed,
    quiet = false,
    ...options
  }: CallOptions = {}) {
    const context = new HttpContext().set(CALLER, as).set(QUIET, quiet);
    if (progress) context.set(PROGRESS, progress);
    if (needed) {
      const lost = () => {
        options.lost?.();
        if (options.tell) this.messages.tellLost();
      };
      const page = needed === true ? location.href : needed;
      context.set(NEED, { page: page === 'everywhere' ? null : page, lost });
    }
    return { context, headers: contentType ? { 'Content-Type': contentType } : undefined };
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
