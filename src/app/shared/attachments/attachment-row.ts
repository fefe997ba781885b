import { PercentPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { attachOutline, cameraOutline, closeOutline, refreshOutline } from 'ionicons/icons';
import type { AttachmentControl } from './attachment-control';

/** What the attachment controls look like: their row, and below it the thumbnails. */
@Component({
  selector: 'app-attachment-row',
  imports: [IonIcon, IonItem, IonLabel, PercentPipe],
  template: `
    @let me = control();
    @let tappable = !!me.choose && !me.readOnly();
    @if (me.itemName() || !me.readOnly()) {
      <ion-item
        lines="none"
        [class]="me.itemClass()"
        [button]="tappable"
        [detail]="false"
        (click)="tappable && me.choose?.()"
      >
        <ion-label [class.required]="me.required()">{{ me.itemName() }}</ion-label>
        <ng-content />
        @if (tappable) {
          <ion-icon slot="end" [icon]="attachOutline" />
        }
      </ion-item>
    }
    @if (me.files().length || me.sending().length || me.failed().length || frames().length) {
      <div class="thumbs">
        @for (file of me.files(); track file) {
          @if (me.thumbnails.test(file.type ?? '')) {
            <figure (click)="me.view(file)">
              @if (file.type?.startsWith('video/')) {
                <video preload="metadata" [src]="file.url"></video>
              } @else {
                <img [alt]="me.itemName()" [src]="file.url" />
              }
              @if (!me.readOnly()) {
                <button
                  type="button"
                  aria-label="删除"
                  (click)="$event.stopPropagation(); me.remove(file)"
                >
                  <ion-icon [icon]="closeOutline" />
                </button>
              }
            </figure>
          }
        }
        @for (one of me.sending(); track one) {
          <figure class="sending">
            <img alt="正在上传" [src]="one.picture.url" />
            <span>{{ one.share() | percent }}</span>
          </figure>
        }
        @for (chosen of me.failed(); track chosen) {
          <figure class="failed">
            <img alt="重新上传" [src]="chosen.picture.url" (click)="me.attach(chosen)" />
            <ion-icon [icon]="refreshOutline" />
            <button type="button" aria-label="删除" (click)="me.discard(chosen)">
              <ion-icon [icon]="closeOutline" />
            </button>
          </figure>
        }
        @for (frame of frames(); track frame) {
          <figure class="frame" [class.missing]="me.isSubmitted()" (click)="me.fill()?.($event)">
            @if (me.fill()) {
              <ion-icon [icon]="cameraOutline" />
            }
          </figure>
        }
      </div>
    }
  `,
  styles: `
    img {
      /* Hides the text that browsers show for a lost picture: it would spread over the row. */
      overflow: hidden;
      font-size: 0;
    }
    video {
      width: 50px;
      height: 50px;
      border-radius: 3px;
      background: #000;
    }
    .sending img,
    .failed img {
      opacity: 0.4;
    }
    .sending span {
      position: absolute;
      inset: 0;
      display: grid;
      place-items: center;
      font-size: var(--text-xs);
      font-weight: 600;
    }
    .failed > ion-icon {
      position: absolute;
      inset: 16px;
      font-size: 26px;
      color: var(--ion-color-danger);
      pointer-events: none;
    }
    .frame {
      display: grid;
      place-items: center;
      border: 1.5px dashed var(--control-border);
      color: var(--text-muted);
      font-size: 24px;
    }
    .frame.missing {
      border-color: var(--ion-color-danger);
      color: var(--ion-color-danger);
    }
  `,
})
export class AttachmentRow {
  readonly control = input.required<AttachmentControl<unknown>>();

  /** One for each picture that is still asked for. */
  protected readonly frames = computed(() => {
    const { files, sending, failed, least } = this.control();
    const there = files().length + sending().length + failed().length;
    return Array.from({ length: Math.max(0, least() - there) }, (_, at) => at);
  });

  protected readonly attachOutline = attachOutline;
  protected readonly cameraOutline = cameraOutline;
  protected readonly closeOutline = closeOutline;
  protected readonly refreshOutline = refreshOutline;
}
