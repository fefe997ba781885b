import { Component, computed, inject, input, signal } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { FileService } from '../core/files/file.service';
import { MessageService } from '../core/pages/message.service';
import { chooseFiles } from '../platform/files';
import { readDataUrl } from '../platform/pictures';
import { FileImage } from '../shared/controls/file-image';
import { underWay } from '../shared/forms/form-waits';
import { FormRow, rowStyles } from '../shared/rows/form-row';

const addImage = 'assets/icon/my/corp/add-image.svg';

/** One picture that is replaced by tapping it; the form holds the file id of what was uploaded here. */
@Component({
  selector: 'app-picture-row',
  imports: [FileImage, IonItem, IonLabel],
  template: `
    <ion-item button [detail]="false" (click)="chooseImage()">
      <ion-label>
        <div [class.star]="required()">{{ label() }}</div>
        <p [class.flaw]="missing()">{{ missing() ?? hint() }}</p>
      </ion-label>
      @if (picture(); as uploaded) {
        <img slot="end" alt="" [src]="uploaded" />
      } @else {
        <img
          slot="end"
          alt=""
          [broken]="addImage"
          [fileId]="value() || stored()"
          [none]="addImage"
        />
      }
    </ion-item>
  `,
  styles: [
    rowStyles,
    `
      img {
        width: 64px;
        height: 64px;
        margin-block: var(--space-2);
        border-radius: var(--radius-small);
        object-fit: cover;
      }

      .star::after {
        content: '*';
        color: var(--ion-color-danger);
        margin-inline-start: 2px;
      }
    `,
  ],
})
export class PictureRow extends FormRow {
  private readonly fileService = inject(FileService);
  private readonly messages = inject(MessageService);

  override readonly hint = input('');
  /** The file id of the picture that the record has already. */
  readonly stored = input<string>();
  readonly maxBytes = input(Infinity);

  private readonly chosen = signal({ fileId: '', url: '' });
  /** The picture that will be sent; after a failed upload it is the one before. */
  protected readonly picture = computed(() => {
    const { fileId, url } = this.chosen();
    return fileId && fileId === this.value() ? url : '';
  });
  protected readonly addImage = addImage;
  /** Counts the user's choices: one that arrives late doesn't replace a later one. */
  private choices = 0;
  private shown = 0;

  protected async chooseImage(): Promise<void> {
    const [file] = await chooseFiles({ accept: 'image/*', multiple: false });
    if (!file) return;
    if (file.size > this.maxBytes()) return this.messages.presentToast('上传文件不能大于10M!');
    await underWay(this.control(), this.upload(file));
  }

  private async upload(file: File): Promise<void> {
    const choice = ++this.choices;
    const [fileId, url] = await Promise.all([
      this.fileService.upload(file),
      readDataUrl(file).catch(() => addImage),
    ]);
    if (!fileId || choice < this.shown) return;
    this.shown = choice;
    this.chosen.set({ fileId, url });
    this.control().setValue(fileId);
    this.control().markAsDirty();
  }
}
