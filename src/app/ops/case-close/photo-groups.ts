import { signal } from '@angular/core';
import { FormControl, FormRecord } from '@angular/forms';
import type { CameraFile } from '../../core/files/file';
import { onTopic } from '../../core/records/topics';
import type { CallOptions } from '../../core/server/server';
import { PhotoArrivedLate, storedPhotos } from '../../shared/attachments/stored-photos';

export interface GroupedPhoto {
  fileId: string;
  /** The machine or terminal that it belongs to. */
  group?: string;
}

type Photos = (CameraFile | string)[] | null;

/** The photos that the server has of several machines, with a control for each machine. */
export class PhotoGroups {
  readonly form = new FormRecord<FormControl<Photos>>({});
  readonly names = signal<readonly string[]>([]);
  readonly isEmpty = signal(true);
  private loads = 0;

  constructor(
    private readonly load: (options: CallOptions) => Promise<readonly GroupedPhoto[] | undefined>,
  ) {
    onTopic(PhotoArrivedLate, () => void this.reload());
  }

  /** Several machines may go by one name, as those without a terminal. */
  open(all: readonly string[]): void {
    const names = [...new Set(all)];
    for (const name of Object.keys(this.form.controls)) this.form.removeControl(name);
    for (const name of names) {
      const control = new FormControl<Photos>(null);
      // A photo has come or gone: the server knows which are there now.
      control.valueChanges.subscribe(() => void this.reload());
      storedPhotos.set(control, async () => idsOf(name, await this.load({})));
      this.form.addControl(name, control, { emitEvent: false });
    }
    this.names.set(names);
    this.isEmpty.set(true);
    void this.reload();
  }

  of(name: string): FormControl<Photos> {
    return this.form.controls[name];
  }

  /** Otherwise the photos can only be looked at. */
  allowChanges(isAllowed: boolean): void {
    if (isAllowed) this.form.enable({ emitEvent: false });
    else this.form.disable({ emitEvent: false });
  }

  /** Only the newest answer counts, as photos may come in one after the other. */
  private async reload(): Promise<void> {
    const load = ++this.loads;
    // The user would take photos once more that seem to be missing.
    const photos = await this.load({ needed: true });
    if (!photos || load !== this.loads) return;
    this.isEmpty.set(!photos.length);
    for (const [name, control] of Object.entries(this.form.controls)) {
      const there = idsOf(name, photos) ?? [];
      // Setting a control drops the photos that still wait to be sent, so it is only done for news.
      const isNews = there.join() !== (control.value ?? []).join();
      if (isNews) control.setValue(there, { emitEvent: false });
    }
  }
}

function idsOf(name: string, photos?: readonly GroupedPhoto[]): string[] | undefined {
  return photos?.filter(({ group }) => group === name).map(({ fileId }) => fileId);
}
