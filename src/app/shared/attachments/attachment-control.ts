import {
  booleanAttribute,
  computed,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  numberAttribute,
  output,
  signal,
  type Signal,
} from '@angular/core';
import { NgControl, type ControlValueAccessor } from '@angular/forms';
import type { AttachmentFile } from '../../core/files/file';
import type { Background } from '../../core/files/file.service';
import { MessageService } from '../../core/pages/message.service';
import { nextTry } from '../../core/server/next-try';
import { chooseFiles } from '../../platform/files';
import { readDataUrl, shrinkPhoto } from '../../platform/pictures';
import { formNeeds, underWay } from '../forms/form-waits';
import { rowOf } from '../rows/show-field';
import { PhotoViewer } from '../viewers/photo-viewer';
import { isUnsent, unsent } from './unsent';

/** The new file id; null when the server refuses the picture, undefined when it got lost on the way. */
type Uploaded = Promise<string | null | undefined>;

/** A picture that isn't on the server yet. */
export interface Chosen {
  picture: Omit<AttachmentFile, 'id'>;
  upload: (background: Background) => Uploaded;
}

/** A picture that is on its way to the server. */
interface Sending extends Pick<Chosen, 'picture'> {
  /** How much of it has gone out, from 0 to 1. */
  share: Signal<number>;
}

/**
 * A form control for pictures. They go to the server as soon as they are chosen, and the form holds
 * an entry for each; while one of them isn't there yet, the form is in error. Writing an empty list
 * empties the control; null leaves it as it is.
 */
@Directive()
export abstract class AttachmentControl<Entry> implements ControlValueAccessor {
  readonly itemName = input('附件');
  readonly itemClass = input('');
  readonly required = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** How many pictures are asked for: an empty frame stands for each that isn't there yet. */
  readonly least = input(0, { transform: numberAttribute });
  /** What a tap on such a frame does, where the pictures are taken elsewhere. */
  readonly supply = input<(tap: Event) => unknown>();
  /** The user has added or removed a picture. What the screen writes into the form doesn't fire it. */
  readonly changed = output<void>();
  /** Off: a new picture takes the place of the others. */
  abstract readonly multiple: Signal<boolean>;
  /** The types of the files that have a thumbnail. */
  readonly thumbnails: RegExp = /^image\//;

  readonly files = signal<readonly AttachmentFile[]>([]);
  readonly sending = signal<readonly Sending[]>([]);
  /** Pictures whose upload failed: the user can try again. */
  readonly failed = signal<readonly Chosen[]>([]);
  /** The failed pictures that got lost on the way: they are sent again by themselves. */
  private readonly lost = new WeakSet<Chosen>();
  private isWaiting = false;
  /** How often pictures got lost since one last arrived. */
  private rounds = 0;
  private readonly check = () => {
    if (this.sending().length) return { explain: '有附件正在上传，请稍候' };
    return this.failed().length ? { explain: '有附件上传失败，请重新上传或删除' } : null;
  };

  private readonly messages = inject(MessageService);
  private readonly viewer = inject(PhotoViewer);
  private readonly disabledByForm = signal(false);
  readonly readOnly = computed(() => this.disabled() || this.disabledByForm());
  /** What a tap on an empty frame does; undefined when nothing. */
  readonly fill = computed(
    () => this.supply() ?? (this.readOnly() ? undefined : () => this.take()),
  );
  private readonly uploadedHere = new Set<string>();
  /** After a submit, even one whose answer got lost, the server's record may need the uploaded pictures. */
  readonly isSubmitted = signal(false);
  private report: (entries: unknown) => void = () => undefined;
  private isGone = false;

  protected readonly inForm = inject(NgControl, { self: true, optional: true });
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    if (this.inForm) this.inForm.valueAccessor = this;
    inject(DestroyRef).onDestroy(() => {
      this.isGone = true;
      this.setFailed([]);
    });
  }

  /** What a tap on the row does; without it the row has icons of its own. */
  choose?(): Promise<void>;

  /** Takes the picture for an empty frame. */
  protected take(): unknown {
    return this.choose?.();
  }

  protected abstract fileOf(entry: Entry): AttachmentFile;
  protected abstract entryOf(file: AttachmentFile): Entry;
  protected abstract deleteOnServer(fileId: string): Promise<unknown>;
  /** Uploads a picture that came back with a kept form. */
  protected resend?(picture: Chosen['picture'], background: Background): Uploaded;

  /** Uploads a picture, and attaches it once the server has it: the form isn't sent before. */
  attach(chosen: Chosen, isQuiet = false): Promise<void> {
    const sending = this.send(chosen, isQuiet);
    const control = this.inForm?.control;
    if (!control) return sending;
    control.markAsDirty();
    return underWay(control, sending);
  }

  private async send(chosen: Chosen, isQuiet: boolean): Promise<void> {
    if (this.multiple()) this.discard(chosen);
    else this.setFailed([]);
    const share = signal(0);
    const arrival = chosen.upload({ isQuiet, progress: (sent) => share.set(sent) });
    const sending = { picture: chosen.picture, share };
    // A single picture takes the place of an earlier one also while that is still on its way.
    this.sending.update((others) => [...(this.multiple() ? others : []), sending]);
    this.recheck();
    const id = await arrival;
    if (!this.sending().includes(sending)) return;
    this.sending.update((all) => all.filter((one) => one !== sending));
    this.recheck();
    const file = id && { ...chosen.picture, id };
    if (this.isGone) return file ? this.changeLate(file) : undefined;
    if (!file) return this.fail([chosen], id === undefined);
    this.rounds = 0;
    this.uploadedHere.add(file.id);
    // The screen may have listed it already.
    const others = this.multiple() ? this.files().filter((one) => one.id !== id) : [];
    this.change([...others, file]);
  }

  /** Gives up a picture whose upload failed. */
  discard(chosen: Chosen): void {
    this.setFailed(this.failed().filter((one) => one !== chosen));
  }

  /** Deletes on the server only what was uploaded here: the others are needed until the form is sent. */
  async remove(file: AttachmentFile): Promise<void> {
    this.drop(file);
    if (!this.isSubmitted() && this.uploadedHere.has(file.id)) await this.deleteOnServer(file.id);
  }

  view(file: AttachmentFile): Promise<void> {
    const shown = this.files().filter(({ url }) => url);
    return this.viewer.show(shown, shown.indexOf(file));
  }

  writeValue(entries: Entry[] | null): void {
    if (entries) {
      const stored = entries.filter((entry) => !isUnsent(entry));
      const others = (entries as unknown[]).filter(isUnsent);
      this.files.set(stored.map((entry) => this.fileOf(entry)));
      // What was uploaded may belong to a record by now.
      this.uploadedHere.clear();
      this.isSubmitted.set(false);
      if (!entries.length) this.abandon();
      if (others.length) {
        this.correct(stored);
        this.sendAgain(others);
      }
    } else if (this.files().length) {
      // The pictures stay, so the form gets them back.
      this.correct(this.files().map((file) => this.entryOf(file)));
    }
  }

  /** Gives the form what the row shows; without an event, since the user has changed nothing. */
  private correct(entries: readonly Entry[]): void {
    this.inForm?.control?.setValue(entries, { emitEvent: false, emitModelToViewChange: false });
  }

  /** For pictures that a kept form has brought back. */
  private sendAgain(pictures: readonly Chosen['picture'][]): void {
    const again = pictures.map((picture) => ({
      picture,
      upload: async (background: Background) => this.resend?.(picture, background),
    }));
    this.fail(again, true);
  }

  registerOnChange(report: (entries: unknown) => void): void {
    this.report = report;
    const control = this.inForm?.control;
    if (!control) return;
    rowOf.set(control, this.host);
    formNeeds(control, async () => {
      this.isSubmitted.set(true);
      // A submit sends the lost ones first.
      this.retry();
      return true;
    });
  }

  registerOnTouched(): void {
    // Nothing depends on it.
  }

  setDisabledState(disabled: boolean): void {
    this.disabledByForm.set(disabled);
  }

  protected drop(file: AttachmentFile): void {
    this.change(this.files().filter(({ id }) => id !== file.id));
  }

  /** Lets the user choose pictures, and uploads them. */
  protected async attachFiles(
    options: { accept: string; multiple: boolean },
    upload: (file: File, background: Background) => Uploaded,
  ): Promise<void> {
    const files = await chooseFiles(options);
    const images = files.filter(({ type }) => type.startsWith('image/'));
    if (images.length < files.length) void this.messages.presentToast('只支持图片格式');
    if (!images.length) return;
    const start = async () => {
      // Shrunk one after another, as each takes much memory.
      for (const image of images) {
        const file = await shrinkPhoto(image);
        const { name, size, type } = file;
        // An album in the cloud may not hand it over: then the upload fails too, and can be tried again.
        const url = await readDataUrl(file).catch(() => '');
        const picture = { name, size, type, url };
        void this.attach({ picture, upload: (background) => upload(file, background) });
      }
    };
    await this.messages.loadingWhile(start());
  }

  protected async attachPhoto(
    photo: Promise<string | undefined>,
    upload: (dataUrl: string, background: Background) => Uploaded,
  ): Promise<void> {
    const url = await photo;
    if (!url) return;
    const picture = { type: 'image/jpeg', url };
    await this.attach({ picture, upload: (background) => upload(url, background) });
  }

  /** A lost picture is sent again by itself, a refused one when the user taps it. */
  private fail(pictures: readonly Chosen[], isLost: boolean): void {
    for (const one of pictures) this.lost[isLost ? 'add' : 'delete'](one);
    this.setFailed([...this.failed(), ...pictures]);
    if (!isLost || this.isWaiting) return;
    this.isWaiting = true;
    void nextTry(++this.rounds, 'everywhere').then(() => {
      this.isWaiting = false;
      this.retry();
    });
  }

  private retry(): void {
    for (const one of this.failed()) if (this.lost.has(one)) void this.attach(one, true);
  }

  /** Drops what isn't uploaded yet: the form was emptied, maybe for another record. */
  private abandon(): void {
    if (!this.sending().length && !this.failed().length) return;
    this.sending.set([]);
    this.failed.set([]);
    this.recheck();
  }

  private setFailed(failed: readonly Chosen[]): void {
    if (!failed.length && !this.failed().length) return;
    this.failed.set(failed);
    this.recheck();
  }

  private recheck(): void {
    const control = this.inForm?.control;
    if (!control) return;
    const others = [...this.sending(), ...this.failed()].map(({ picture }) => picture);
    // When the row closes, its form may be kept, and needs to know them.
    if (!this.isGone) unsent.set(control, others);
    control.addValidators(this.check);
    control.updateValueAndValidity({ emitEvent: false });
  }

  /** Attaches a picture that has arrived after the row was closed: its form may still be there. */
  protected changeLate(file: AttachmentFile): void {
    const control = this.inForm?.control;
    if (!control) return;
    const others = this.multiple() ? ((control.value ?? []) as Entry[]) : [];
    control.setValue([...others, this.entryOf(file)]);
    unsent.set(control, unsent.get(control)?.filter(({ url }) => url !== file.url) ?? []);
  }

  private change(files: readonly AttachmentFile[]): void {
    this.files.set(files);
    this.report(files.map((file) => this.entryOf(file)));
    this.changed.emit();
  }
}
