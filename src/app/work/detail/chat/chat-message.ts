import { Component, computed, input, output } from '@angular/core';
import { IonAvatar } from '@ionic/angular/ion-avatar';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { FileImage } from '../../../shared/controls/file-image';
import { messageTime } from './message-time';
import type { WorkChatMessage } from './work-chat';

/** One message; whatever stands inside is put on its corner. */
@Component({
  selector: 'app-chat-message',
  imports: [FileImage, IonAvatar, IonSpinner],
  host: { '[class.own]': 'own()' },
  template: `
    @let sent = message();
    <ion-avatar>
      <img alt="" [none]="noFace" [broken]="noFace" [fileId]="sent.faceImg" />
    </ion-avatar>
    @if (sent.status === 'pending') {
      <ion-spinner name="lines-small" />
    }
    <div class="body">
      <header>
        {{ sent.corpName }} {{ sent.userName }} <time>{{ time() }}</time>
      </header>
      @if (hasFile() && !sent.img) {
        <p>[文件信息，暂不支持访问，请移步到PC端！]</p>
      } @else if (hasFile()) {
        <img
          alt="图片"
          class="picture"
          none=""
          broken="assets/icon/chat/fail.svg"
          [fileId]="thumbnail()"
          (click)="pictureTapped.emit()"
        />
      }
      @if (sent.content) {
        <p>{{ sent.content }}</p>
      }
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      display: flex;
      align-items: flex-start;
      gap: var(--space-2);
    }

    :host(.own) {
      flex-direction: row-reverse;
    }

    ion-avatar {
      flex: none;
      width: 36px;
      height: 36px;
    }

    .body {
      position: relative;
      display: flex;
      flex-direction: column;
      align-items: flex-start;
      gap: var(--space-1);
      max-width: calc(100% - 88px);
    }

    :host(.own) .body {
      align-items: flex-end;
    }

    header {
      color: var(--text-muted);
      font-size: var(--text-xs);
    }

    :host(.own) header {
      text-align: end;
    }

    time {
      white-space: nowrap;
    }

    p {
      margin: 0;
      padding: var(--space-2) var(--space-3);
      border-radius: var(--radius-control);
      background: var(--ion-background-color);
      line-height: 1.4;
      white-space: pre-wrap;
      overflow-wrap: anywhere;
      /* A phone number or an address may be of use elsewhere. */
      user-select: text;
    }

    :host(.own) p {
      background: var(--state-service-tint);
      user-select: none;
    }

    /* Its height is known before it has loaded, so that nothing moves. */
    .picture {
      height: 150px;
      min-width: 100px;
      max-width: 200px;
      border-radius: var(--radius-control);
      background: var(--ion-background-color);
      object-fit: cover;
    }
  `,
})
export class ChatMessage {
  readonly message = input.required<WorkChatMessage>();
  /** Whether the user has sent it himself. */
  readonly own = input.required<boolean>();
  readonly pictureTapped = output<void>();

  protected readonly noFace = 'assets/icon/message/contact/person.svg';
  protected readonly time = computed(() => messageTime(this.message().createTime));
  protected readonly hasFile = computed(() => isFile(this.message().fileId));
  /** A picture without one is its own. */
  protected readonly thumbnail = computed(() => {
    const { fileId, thumbnail } = this.message();
    return isFile(thumbnail) ? thumbnail : fileId;
  });
}

/** No file is "0", by some servers the number. */
function isFile(fileId: string): boolean {
  return Number(fileId) > 0;
}
