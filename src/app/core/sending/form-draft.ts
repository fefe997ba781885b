import { DestroyRef, inject } from '@angular/core';
import { Router } from '@angular/router';
import { inFront, onPause } from '../../platform/app-state';
import { keyValueStore } from '../../platform/key-value-store';
import { keepsForms } from '../pages/leave-page';
import { MessageService } from '../pages/message.service';
import { TokenService } from '../server/token.service';
import { UserService } from '../session/user.service';
import type { Tried } from './delivery';

const prefix = 'draft ';
/** A draft to which its user hasn't come back for so long is deleted. */
const lifetime = 14 * 24 * 60 * 60 * 1000;

interface Kept<Value> {
  value: Value;
  /** What was sent without an answer, and what the user had entered by then. */
  tried?: Tried;
  entered?: unknown;
  time: number;
}

/**
 * The keys of all drafts, undefined when the phone doesn't tell. They are read ahead, so that a form without
 * a draft opens without waiting for the store.
 */
const keptKeys = keyValueStore.keys().then(
  (keys) => new Set(keys.map(String).filter((key) => key.startsWith(prefix))),
  () => undefined,
);

async function load<Value>(key: string): Promise<Kept<Value> | undefined> {
  const keys = await keptKeys;
  if (!key || (keys && !keys.has(key))) return undefined;
  return keyValueStore.get<Kept<Value>>(key).catch(() => undefined);
}

/** Drafts with photos take much room. */
async function dropOld(): Promise<void> {
  for (const key of (await keptKeys) ?? []) {
    const kept = await keyValueStore.get<Kept<unknown>>(key);
    if (!kept || kept.time + lifetime < Date.now()) await keyValueStore.remove(key);
  }
}
// After whatever the app does at its start.
setTimeout(() => void dropOld().catch(console.warn), 30_000);

/** By the key of each draft its newest sending, which may still be on its way. */
const sendings = new Map<string, Promise<void>>();

/** The drafts of the open pages. */
const drafts = new Set<FormDraft<unknown>>();

/** Keeps all open forms: in the background the phone may end the app, and an update restarts it. */
export async function keepForms(): Promise<void> {
  await Promise.all([...drafts].map((draft) => draft.keep()));
}
onPause(() => void keepForms());

/** What is known of the form for one record. */
class Sheet {
  /** The key under which it is kept: `ownKey` or the one beside it, empty while it isn't to be kept. */
  key: string;
  isSending = false;
  /** Whether the server has refused it: the user may leave to see why. */
  isRefused = false;
  tried?: Tried;
  /** What the user had entered when it was sent. */
  entered?: unknown;
  /** What it held when it was last kept. */
  value?: unknown;

  constructor(readonly ownKey: string) {
    this.key = ownKey;
  }
}

/**
 * Keeps what a long form holds on the phone:
 * - while the app is in the background, since the phone may end it there,
 * - when the session ends, or a navigation with `keepsForms` closes the form,
 * - from the tap that sends it until the server has it; after a refusal until the user comes back to it.
 * When the user leaves any other form by himself, the draft is deleted.
 */
export class FormDraft<Value> {
  private readonly router = inject(Router);
  private readonly messages = inject(MessageService);
  private readonly tokens = inject(TokenService);
  private readonly users = inject(UserService);
  private isGone = false;
  private opening: Promise<unknown> = Promise.resolve();
  /** Another one for each record for which the page is opened. */
  sheet = new Sheet('');

  /** `read` gives what the form holds, undefined as long as it waits for its record. */
  constructor(private readonly read: () => Value | undefined) {
    drafts.add(this);
    // A dialog that the user closes is left without a navigation.
    const openedBy = this.navigation()?.id;
    inject(DestroyRef).onDestroy(() => {
      drafts.delete(this);
      const leaving = this.navigation();
      const isKept = leaving?.id !== openedBy && leaving?.extras.info === keepsForms;
      const { isSending, isRefused, tried } = this.sheet;
      const isUnsent = isSending || isRefused || tried;
      if (isUnsent || isKept || !this.tokens.get().token) void this.keep();
      // A form that hasn't been filled in yet leaves what is kept as it is.
      else if (read()) this.drop();
      this.isGone = true;
    });
  }

  /**
   * Gives what was kept under this name, undefined when nothing was. From now on the form is kept there.
   * Call it before the form is emptied for another record, since it keeps the one before first.
   * `isNew`: each sending makes a record of its own. What the user has begun while the one before was still on
   * its way is then kept beside that.
   */
  open(name: string, isNew = false): Promise<Value | undefined> {
    void this.keep();
    const userId = this.users.userId();
    // On a bad line it isn't known at once who has signed in.
    const key = userId ? `${prefix}${userId} ${name}` : '';
    if (!key || key !== this.sheet.key) this.sheet = new Sheet(key);
    const kept = this.find(this.sheet, isNew);
    this.opening = kept;
    return kept;
  }

  private async find(sheet: Sheet, isNew: boolean): Promise<Value | undefined> {
    const key = sheet.ownKey;
    const sending = sheet.isSending ? undefined : sendings.get(key);
    if (sending) {
      // The form is still being sent. If the user got it back now, he could send it a second time.
      sheet.key = '';
      await this.messages.loadingWhile(sending);
      sheet.key = key;
    }
    const places = isNew ? [key, `${key} 2`] : [key];
    const found = await Promise.all(places.map(load<Value>));
    const place = found.findIndex(Boolean);
    const kept = found[place];
    if (isNew && kept && this.read()) {
      sheet.key = places[place ? 0 : 1];
      return undefined;
    }
    if (kept) sheet.key = places[place];
    if (!sheet.tried) Object.assign(sheet, kept);
    return kept?.value;
  }

  /** What the user has entered, by which changes after the tap are found; undefined when nothing is kept. */
  entered(): unknown {
    return this.read();
  }

  /** Sends the form, and keeps it until that has ended, also when the user leaves the page. */
  async whileSending(send: () => Promise<void>): Promise<void> {
    const { sheet } = this;
    sheet.isSending = true;
    const sending = this.opening
      .then(() => {
        void this.keep(sheet);
        return send();
      })
      .finally(() => {
        sheet.isSending = false;
        return this.keep(sheet);
      });
    // A user who opens the form meanwhile waits for the end, also of a failure.
    const ended = sending.catch(() => undefined);
    if (sheet.ownKey) sendings.set(sheet.ownKey, ended);
    await sending;
  }

  /** The last one, or the one under way: a dialog is gone before the next page is there. */
  private navigation() {
    return this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation();
  }

  /** The form has been sent. */
  drop(sheet = this.sheet): void {
    if (!sheet.key) return;
    void this.write(sheet.key);
    sendings.delete(sheet.ownKey);
    sheet.key = '';
  }

  async keep(sheet = this.sheet): Promise<void> {
    if (sheet === this.sheet && !this.isGone) sheet.value = this.read() ?? sheet.value;
    const { key, value, tried, entered } = sheet;
    if (key && (value || tried)) {
      await this.write(key, { value, tried, entered, time: Date.now() });
    }
  }

  private async write(key: string, kept?: Kept<unknown>): Promise<void> {
    const keys = await keptKeys;
    if (!kept && keys && !keys.has(key)) return;
    if (kept) keys?.add(key);
    else keys?.delete(key);
    try {
      await (kept ? keyValueStore.set(key, kept) : keyValueStore.remove(key));
    } catch (error) {
      console.warn(error);
      if (!kept) return;
      await inFront();
      void this.messages.presentToast('手机存储空间不足，未提交的内容无法暂存');
    }
  }
}

/** For a form with a secret: without a name nothing of it is stored. */
export function unstoredDraft(): FormDraft<undefined> {
  return new FormDraft(() => undefined);
}
