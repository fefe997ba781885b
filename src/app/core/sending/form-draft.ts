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
  tried?: Tried;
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

/**
 * The forms that are open or on their way, by their places on the phone. Each place belongs to one form, which
 * alone is written there.
 */
const forms = new Map<string, Sheet>();

/** Keeps all open forms: in the background the phone may end the app, and an update restarts it. */
export async function keepForms(): Promise<void> {
  await Promise.all([...forms.values()].map((sheet) => sheet.keep()));
}
onPause(() => void keepForms());

/** What is known of the form for one record, as long as its page shows it or it is on its way. */
class Sheet {
  /** Where it is kept on the phone. Empty as long as it isn't. */
  place = '';
  /** What it held when it was last read. */
  value?: unknown;
  tried?: Tried;
  /** Whether the server has refused it: the user may leave to see why. */
  isRefused = false;
  /** Ends with the sending that is under way. */
  sending?: Promise<void>;

  /** `page` gives what the form holds, as long as the page is there and shows this record. */
  constructor(
    private readonly messages: MessageService,
    private page?: () => unknown,
  ) {}

  /** Whether it is open or on its way. */
  get isNeeded(): boolean {
    return !!(this.page || this.sending);
  }

  /** What it holds, or held when its page was closed. */
  read(): unknown {
    return (this.value = this.page?.() ?? this.value);
  }

  async keep(): Promise<void> {
    const value = this.read();
    const { place, tried } = this;
    if (forms.get(place) !== this) return;
    if (!this.isNeeded) forms.delete(place);
    if (value || tried) await this.write({ value, tried, time: Date.now() });
  }

  /** Its page is gone, or shows another record. */
  close(): void {
    this.read();
    this.page = undefined;
    void this.keep();
  }

  /** The server has it, or the user doesn't want it any more. */
  drop(): void {
    if (forms.get(this.place) !== this) return;
    forms.delete(this.place);
    void this.write();
  }

  private async write(kept?: Kept<unknown>): Promise<void> {
    const { place } = this;
    const keys = await keptKeys;
    if (!kept && keys && !keys.has(place)) return;
    if (kept) keys?.add(place);
    else keys?.delete(place);
    try {
      await (kept ? keyValueStore.set(place, kept) : keyValueStore.remove(place));
    } catch (error) {
      console.warn(error);
      if (!kept) return;
      await inFront();
      void this.messages.presentToast('手机存储空间不足，未提交的内容无法暂存');
    }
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
  private readonly users = inject(UserService);
  private opening: Promise<unknown> = Promise.resolve();
  /** Another one for each record for which the page is opened. */
  sheet = this.newSheet();

  /**
   * `read` gives what the form holds, undefined as long as it waits for its record. When it is left out, that is
   * what is sent of the form.
   */
  constructor(public read?: () => Value | undefined) {
    const tokens = inject(TokenService);
    // A dialog that the user closes is left without a navigation.
    const openedBy = this.navigation()?.id;
    inject(DestroyRef).onDestroy(() => {
      const leaving = this.navigation();
      const isLedAway = leaving?.id !== openedBy && leaving?.extras.info === keepsForms;
      const { sending, isRefused, tried } = this.sheet;
      const isKept = sending || isRefused || tried || isLedAway || !tokens.get().token;
      // A form that hasn't been filled in yet leaves what is kept as it is.
      if (!isKept && this.read?.()) this.sheet.drop();
      this.sheet.close();
    });
  }

  /**
   * Gives what was kept under this name, undefined when nothing was. From now on the form is kept there.
   * Call it before the form is emptied for another record, since it keeps the one before first.
   * `isNew`: the form makes a new record each time. Then it has nothing to do with others of this name that are
   * open or on their way, and gives what was kept of one that isn't. The form's `proof` must tell them apart.
   */
  open(name: string, { isNew = false } = {}): Promise<Value | undefined> {
    this.sheet.close();
    this.sheet = this.newSheet();
    const kept = this.find(name, isNew);
    this.opening = kept;
    return kept;
  }

  private newSheet(): Sheet {
    return new Sheet(this.messages, () => this.read?.());
  }

  private async find(name: string, isNew: boolean): Promise<Value | undefined> {
    const { sheet } = this;
    const userId = this.users.userId();
    // On a bad line it isn't known at once who has signed in.
    if (!userId) return undefined;
    const first = `${prefix}${userId} ${name}`;
    let place = first;
    if (isNew) {
      const isAlike = (key: string) => key === first || key.startsWith(`${first} #`);
      // The user may have come back to see what has become of it.
      const isOnItsWay = [...forms].some(([key, { sending }]) => sending && isAlike(key));
      if (isOnItsWay)
        void this.messages.presentToast('上次填写的内容还在提交中，如未成功，重新打开可继续');
      const keys = (await keyValueStore.keys().catch(() => [])).map(String);
      const left = keys.find((key) => isAlike(key) && !forms.has(key));
      place = left ?? `${first} #${Date.now()}`;
    }
    // If the user got the form back while it is being sent, he could send it a second time.
    for (let other = forms.get(place); other?.sending; other = forms.get(place)) {
      await this.messages.loadingWhile(other.sending);
    }
    if (!sheet.isNeeded) return undefined;
    sheet.place = place;
    forms.set(place, sheet);
    const kept = await load<Value>(place);
    if (kept) [sheet.value, sheet.tried] = [kept.value, kept.tried];
    return kept?.value;
  }

  /** Sends the form, and keeps it until that has ended, also when the user leaves the page. */
  async whileSending(send: () => Promise<void>): Promise<void> {
    const { sheet } = this;
    const sending = this.opening
      .then(() => {
        void sheet.keep();
        return send();
      })
      .finally(() => {
        sheet.sending = undefined;
        return sheet.keep();
      });
    // A user who opens the form meanwhile waits for the end, also of a failure.
    sheet.sending = sending.catch(() => undefined);
    await sending;
  }

  /** The last one, or the one under way: a dialog is gone before the next page is there. */
  private navigation() {
    return this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation();
  }
}

/** For a form with a secret: without a name nothing of it is stored. */
export function unstoredDraft(): FormDraft<unknown> {
  return new FormDraft();
}
