import { inFront, onPause } from '../../platform/app-state';
import type { MessageService } from '../pages/message.service';
import type { Tried } from './delivery';
import { deleteForm, keptPlaces, loadForm, storeForm } from './kept-forms';

/** The forms that are open or on their way. Of several with one place on the phone, the newest is written there. */
const forms = new Set<OpenForm>();
const formAt = (place: string) => [...forms].filter((form) => form.place === place).at(-1);

/** Keeps all open forms: in the background the phone may end the app, and an update restarts it. */
export async function keepForms(): Promise<void> {
  await Promise.all([...forms].map((form) => form.keep()));
}
onPause(() => void keepForms());

/** A form for one record, from the moment its page shows it until it is neither open nor on its way. */
export class OpenForm {
  /** Where it is kept on the phone. Empty as long as it isn't. */
  place = '';
  /** Whether the phone has something of it. */
  private isKept = false;
  /** What it held when it was last read. */
  value?: unknown;
  tried?: Tried;
  /** Whether the server has refused it: the user may leave to see why. */
  isRefused = false;
  private opening: Promise<unknown> = Promise.resolve();
  /** Ends with the sending that is under way. */
  sending?: Promise<void>;

  /** `page` gives what the form holds. */
  constructor(
    private readonly messages: MessageService,
    private page?: () => unknown,
  ) {}

  /** Whether the server may still lack it, though the user has sent it. */
  get isUnsent(): boolean {
    return !!(this.sending || this.isRefused || this.tried);
  }

  private get isNeeded(): boolean {
    return !!(this.page || this.sending);
  }

  /** What it holds, or held when its page left it. */
  read(): unknown {
    return (this.value = this.page?.() ?? this.value);
  }

  /**
   * Takes its place on the phone, and gives what was kept there. Each new record has a place of its own: that of
   * the oldest one which is still to be sent, else another.
   */
  open(place: string, isNew: boolean): Promise<unknown> {
    this.opening = this.take(place, isNew);
    return this.opening;
  }

  private async take(first: string, isNew: boolean): Promise<unknown> {
    const another = `${first} #${Date.now()}`;
    let place = first;
    if (isNew) {
      const places = await keptPlaces();
      // An app before this one has kept a second one as "… 2".
      const isAlike = (one: string) =>
        one === first || one === `${first} 2` || one.startsWith(`${first} #`);
      // The user may have come back to see what has become of it.
      if ([...forms].some((form) => form.sending && isAlike(form.place))) {
        const note = '上次填写的内容还在提交中，如未成功，重新打开可继续';
        void this.messages.presentToast(note, 5000);
      }
      place = places.find((one) => isAlike(one) && !formAt(one)) ?? another;
    }
    // If the user got the form back while it is being sent, he could send it a second time.
    for (let other = formAt(place); other?.sending; other = formAt(place)) {
      await this.messages.loadingWhile(other.sending);
    }
    if (!this.isNeeded) return undefined;
    this.place = place;
    forms.add(this);
    const kept = await loadForm(place);
    if (!kept) return undefined;
    // What the user has begun meanwhile is another record.
    if (isNew && this.page?.()) return void (this.place = another);
    [this.isKept, this.value, this.tried] = [true, kept.value, kept.tried];
    return kept.value;
  }

  /** Sends it, and keeps it until that has ended, also when the user leaves the page. */
  async whileSending(send: () => Promise<void>): Promise<void> {
    const sending = this.opening
      .then(() => {
        void this.keep();
        return send();
      })
      .finally(() => {
        this.sending = undefined;
        return this.keep();
      });
    // Whoever opens the form meanwhile waits for the end, also of a failure.
    this.sending = sending.catch(() => undefined);
    await sending;
  }

  async keep(): Promise<void> {
    const value = this.read();
    const { place, tried } = this;
    const isWritten = formAt(place) === this;
    if (!this.isNeeded) forms.delete(this);
    if (!isWritten) return;
    const wasKept = this.isKept;
    this.isKept = !!(value || tried);
    if (!this.isKept) return wasKept ? deleteForm(place) : undefined;
    try {
      await storeForm(place, { value, tried });
    } catch (error) {
      console.warn(error);
      await inFront();
      void this.messages.presentToast('手机存储空间不足，未提交的内容无法暂存');
    }
  }

  /** Call it when the form's page is gone, or shows another record. */
  close(): void {
    this.read();
    this.page = undefined;
    void this.keep();
  }

  /** Call it when the server has the form, or the user doesn't want it any more. */
  drop(): void {
    const isWritten = formAt(this.place) === this;
    forms.delete(this);
    if (isWritten) void deleteForm(this.place);
  }
}
