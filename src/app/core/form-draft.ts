import { DestroyRef, inject } from '@angular/core';
import { Router } from '@angular/router';
import { onPause } from '../platform/app-state';
import { keyValueStore } from '../platform/key-value-store';
import { calledAway } from './called-away';
import { Server } from './server';
import { TokenService } from './token.service';
import { UserService } from './user.service';

/** What may be kept, read ahead: a form of which nothing is opens without waiting for the store. */
const keptKeys = keyValueStore.keys().then(
  (keys) => new Set(keys),
  () => undefined,
);

interface Kept<Value> {
  value: Value;
  /** Since when it isn't known whether the server has taken the form. */
  sentSince?: number;
}

/**
 * Keeps what a long form holds while the app is in the background, since the phone may end it there,
 * and when the session ends or a notification leads elsewhere. Once the user has left the form by
 * himself nothing is kept.
 */
export class FormDraft<Value> {
  private readonly router = inject(Router);
  private readonly unsure = inject(Server).unsure;
  private readonly tokens = inject(TokenService);
  private readonly userInfo = inject(UserService).userInfo;
  private key = '';
  private isSending = false;
  private sentSince?: number;

  /**
   * `read` gives what the form holds, undefined as long as it isn't filled in itself. `adds`: where it
   * is sent, if the server would have it twice when the answer got lost and the kept form is sent again.
   */
  constructor(
    read: () => Value | undefined,
    private readonly adds = '',
  ) {
    const save = () => {
      const value = read();
      const sentSince = this.unsure.get(this.adds) ?? this.sentSince;
      if (this.key && value) write(this.key, { value, sentSince });
    };
    const stop = onPause(save);
    inject(DestroyRef).onDestroy(() => {
      stop();
      const isCalledAway = this.router.lastSuccessfulNavigation()?.extras.info === calledAway;
      if (this.isSending || isCalledAway || !this.tokens.get().token) save();
      else if (read()) this.drop();
    });
  }

  /** What was kept under this name, undefined when nothing was; from now on the form is kept there. */
  async open(name: string): Promise<Value | undefined> {
    const userId = this.userInfo().userId ?? this.tokens.get().userId;
    // On a bad line it isn't known at once who has signed in.
    if (!userId) return undefined;
    this.key = `draft ${userId} ${name}`;
    const keys = await keptKeys;
    if (keys && !keys.has(this.key)) return undefined;
    const kept = await keyValueStore.get<Kept<Value>>(this.key).catch(() => undefined);
    // Then the server is first asked whether it has it.
    if (kept?.sentSince) this.unsure.set(this.adds, kept.sentSince);
    return kept?.value;
  }

  /** Takes what sends the form: until the server has it, it's kept even if the user leaves. */
  async sent<Reply>(answer: Promise<Reply>): Promise<Reply> {
    this.isSending = true;
    this.sentSince = this.unsure.get(this.adds);
    const reply = await answer;
    this.isSending = false;
    if (reply) this.drop();
    return reply;
  }

  /** The form has been sent. */
  drop(): void {
    if (this.key) write(this.key);
    this.key = '';
  }
}

function write(key: string, value?: Kept<unknown>): void {
  void keptKeys.then((keys) => (value ? keys?.add(key) : keys?.delete(key)));
  keyValueStore.set(key, value).catch(console.warn);
}
