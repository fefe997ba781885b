import { DestroyRef, inject } from '@angular/core';
import { onPause } from '../platform/app-state';
import { keyValueStore } from '../platform/key-value-store';
import { TokenService } from './token.service';
import { UserService } from './user.service';

/** What may be kept, read ahead: a form of which nothing is opens without waiting for the store. */
const keptKeys = keyValueStore.keys().then(
  (keys) => new Set(keys),
  () => undefined,
);

/**
 * Keeps what a long form holds while the app is in the background, since the phone may end it there,
 * and when the session ends. Once the user has left the form by himself nothing is kept.
 */
export class FormDraft<Value> {
  private readonly tokens = inject(TokenService);
  private readonly userInfo = inject(UserService).userInfo;
  private key = '';

  /** `read` gives what the form holds, undefined as long as it isn't filled in itself. */
  constructor(read: () => Value | undefined) {
    const save = () => {
      const value = read();
      if (this.key && value) write(this.key, value);
    };
    const stop = onPause(save);
    inject(DestroyRef).onDestroy(() => {
      stop();
      if (!this.tokens.get().token) save();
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
    return keyValueStore.get<Value>(this.key).catch(() => undefined);
  }

  /** The form has been sent. */
  drop(): void {
    if (this.key) write(this.key, undefined);
    this.key = '';
  }
}

function write(key: string, value: unknown): void {
  void keptKeys.then((keys) => keys?.add(key));
  keyValueStore.set(key, value).catch(console.warn);
}
