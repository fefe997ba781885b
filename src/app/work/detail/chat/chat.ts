import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  signal,
  type OnInit,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { imageOutline, refreshOutline, send } from 'ionicons/icons';
import { fileUrl } from '../../../core/files/file-url';
import { FileService } from '../../../core/files/file.service';
import { MessageService } from '../../../core/pages/message.service';
import { once } from '../../../core/pages/once';
import { Delivery, type Proof } from '../../../core/sending/delivery';
import { FormDraft } from '../../../core/sending/form-draft';
import { Server, type CallOptions } from '../../../core/server/server';
import { TokenService } from '../../../core/server/token.service';
import { UserService } from '../../../core/session/user.service';
import { CameraService } from '../../../platform/camera';
import { LongPress } from '../../../shared/controls/long-press';
import { PhotoViewer } from '../../../shared/viewers/photo-viewer';
import { ChatLog } from './chat-log';
import { ChatMessage } from './chat-message';
import { chatLimits, MsgType, type WorkChatMessage } from './work-chat';

const root = '/api/wendro/work-chat';
const pager = { pageNum: 1, pageSize: chatLimits.pageSize };

/** What those who take part in an order write to each other about it. */
@Component({
  selector: 'app-chat',
  imports: [ChatMessage, IonButton, IonIcon, IonSpinner, IonTextarea, LongPress],
  host: {
    '[hidden]': '!shown()',
    '(document:pointerdown)': 'recallable.set(undefined)',
    // The keyboard opens.
    '(window:resize)': 'scrollToBottom()',
  },
  template: `
    <div class="messages">
      @if (log.showQueryMore()) {
        <ion-button fill="clear" (click)="queryMore()">查看更多</ion-button>
      }
      @for (message of log.list(); track message.id) {
        <app-chat-message
          long-press
          [message]="message"
          [own]="isOwn(message)"
          (onLongPress)="showMenu(message)"
          (pictureTapped)="showBigImage(message)"
        >
          @if (recallable() === message) {
            <button (pointerdown)="$event.stopPropagation()" (click)="recallRequest(message)">
              撤回
            </button>
          }
        </app-chat-message>
      } @empty {
        @switch (log.state()) {
          @case ('loading') {
            <ion-spinner name="lines" />
          }
          @case ('failed') {
            <p class="empty">
              消息加载失败<br />
              <ion-button fill="clear" (click)="refresh()">重新加载</ion-button>
            </p>
          }
        }
      }
    </div>
    <div class="bar">
      <ion-button fill="clear" aria-label="图片" (click)="choosePicture()">
        <ion-icon slot="icon-only" [icon]="icons.imageOutline" />
      </ion-button>
      <ion-textarea
        aria-label="输入信息"
        placeholder="输入信息"
        autoGrow
        [maxlength]="maxLength"
        [rows]="1"
        [value]="content()"
        (ionInput)="content.set($event.detail.value ?? '')"
      />
      <ion-button fill="clear" aria-label="刷新" (click)="refresh()">
        <ion-icon slot="icon-only" [icon]="icons.refreshOutline" />
      </ion-button>
      <!-- Taking the focus would close the keyboard. -->
      <ion-button
        fill="clear"
        aria-label="发送"
        [disabled]="sendText.busy()"
        (mousedown)="$event.preventDefault()"
        (click)="sendText()"
      >
        <ion-icon slot="icon-only" [icon]="icons.send" />
      </ion-button>
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      /* With the tabs above, as high as the screen below the title bar. */
      min-height: calc(100vh - 112px);
    }

    :host([hidden]) {
      display: none;
    }

    .messages {
      flex: 1;
      display: flex;
      flex-direction: column;
      gap: var(--space-4);
      padding: var(--space-4);
    }

    .messages > ion-button {
      align-self: center;
      margin-block: calc(-1 * var(--space-2));
    }

    ion-spinner {
      margin: 48px auto;
    }

    button {
      position: absolute;
      top: -10px;
      inset-inline-end: 0;
      padding: 10px var(--space-4);
      border-radius: var(--radius-small);
      background: var(--ion-color-dark);
      color: var(--ion-color-dark-contrast);
      font-size: var(--text-sm);
    }

    .bar {
      position: sticky;
      z-index: 1;
      bottom: 0;
      display: flex;
      align-items: flex-end;
      padding-bottom: var(--ion-safe-area-bottom, 0);
      border-top: 1px solid var(--ion-border-color);
      background: var(--ion-card-background);
    }

    .bar ion-button {
      min-width: 44px;
      min-height: 48px;
      margin: 0;
    }

    ion-textarea {
      --background: var(--ion-background-color);
      --border-radius: var(--radius-control);
      --padding-start: var(--space-3);
      --padding-end: var(--space-3);
      flex: 1;
      min-height: 0;
      max-height: 108px;
      margin-block: 4px;
      border-radius: var(--radius-control);
      overflow-y: auto;
    }
  `,
})
export class Chat implements OnInit {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly camera = inject(CameraService);
  private readonly files = inject(FileService);
  private readonly viewer = inject(PhotoViewer);
  private readonly users = inject(UserService);
  private readonly tokens = inject(TokenService);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly workId = input.required<string>();
  /** While hidden, it keeps its messages and what has been typed. */
  readonly shown = input.required<boolean>();

  protected readonly log = new ChatLog((query, options) =>
    this.server.post(`${root}/query`, { workId: this.workId(), ...pager, ...query }, options),
  );
  protected readonly content = signal('');
  /** What has been typed outlives a call, a notification of another order, and a sending that fails. */
  private readonly draft = new FormDraft(() => ({ content: this.content() }));
  /** Whether the log holds the user's own last message. */
  private isWhole = false;
  /** The message that can be recalled by a tap. */
  protected readonly recallable = signal<WorkChatMessage | undefined>(undefined);

  protected readonly maxLength = chatLimits.length;
  protected readonly icons = { imageOutline, refreshOutline, send };

  constructor() {
    const newest = computed(() => this.log.list().at(-1)?.id);
    afterRenderEffect(() => {
      newest();
      this.scrollToBottom();
    });
  }

  async ngOnInit(): Promise<void> {
    void this.load();
    const kept = await this.draft.open(`chat ${this.workId()}`);
    this.content.update((typed) => typed || (kept?.content ?? ''));
  }

  protected scrollToBottom(): void {
    if (this.shown()) void this.host.closest('ion-content')?.scrollToBottom();
  }

  readonly refresh = once(() => this.log.refresh({ busy: true }));

  /** Loads older messages; what the user reads stays where it is. */
  protected readonly queryMore = once(async () => {
    const scroll = await this.host.closest('ion-content')?.getScrollElement();
    if (!scroll) return;
    const below = scroll.scrollHeight - scroll.scrollTop;
    await this.log.more({ busy: true });
    if (this.destroyRef.destroyed) return;
    afterNextRender(() => (scroll.scrollTop = scroll.scrollHeight - below), {
      injector: this.injector,
    });
  });

  /** The message on its way: the next one must not take its text along. */
  private sending = Promise.resolve();

  protected readonly sendText = once(async () => {
    await this.sending;
    const { length } = this.content();
    if (length > chatLimits.length) return this.messages.presentToast('每次最多允许发送500个字');
    if (this.content().trim()) await this.submit(MsgType.TEXT);
  });

  protected readonly choosePicture = once(async () => {
    const photo = await this.camera.choosePicture(1920, 1920, 90);
    const uploaded = photo && (await this.files.uploadImgBase64(photo, 500, 200));
    if (!uploaded) return;
    const [picture, thumbnail] = uploaded;
    await this.sending;
    await this.submit(MsgType.IMAGE, picture.fileId, thumbnail?.fileId);
  });

  /** Sends what has been typed, also along with a picture. */
  private submit(msgType: string, fileId = '0', thumbnail = '0'): Promise<void> {
    const userId = this.users.userId();
    const workId = this.workId();
    const message = { workId, userId, msgType, content: this.content(), fileId, thumbnail };
    const { current } = this.draft;
    const delivery = new Delivery(this.aside, this.tokens, this.proof, current);
    return (this.sending = current.whileSending(async () => {
      // An earlier message may have arrived without its answer. What has been typed since is for the next one.
      const earlier = current.tried?.body as Sent | undefined;
      const found = await delivery.look();
      if (found === undefined) return;
      const isThere = found && isSame(earlier, message);
      if (!isThere && !(await delivery.send({ body: message }, this.post))) return;
      this.content.update((now) => (now === message.content ? '' : now));
      // The user may have left.
      current.value = { content: this.content() };
      void this.showSent();
    }));
  }

  /** While a message is on its way, the user goes on reading and typing. */
  private readonly aside = {
    loadingWhile: <Result>(work: Promise<Result>) => work,
    tellLost: () => void this.messages.presentToast('发送失败，请重试'),
    presentAlert: (text: string) => this.messages.presentAlert(text),
    presentAlertButton: this.messages.presentAlertButton.bind(this.messages),
  };

  private readonly post = async (message: Sent, options: CallOptions) => {
    this.isWhole = false;
    const reply = await this.server.post(`${root}/send`, { ...message, ...pager }, options);
    return reply && (true as const);
  };

  /** A message has arrived when it stands behind the one that was the newest before. */
  private readonly proof: Proof<Sent, true, number> = {
    // These loads aren't repeated until they succeed, since the log's other loads wait for them.
    before: async (_, { lost }) => {
      if (!this.isWhole && !(await this.load({ lost }))) return undefined;
      return this.log.list().at(-1)?.msgOrder ?? 0;
    },
    since: async (before, sent, { lost }) => {
      if (!(await this.load({ lost }))) return undefined;
      const isIt = (one: WorkChatMessage) =>
        one.msgOrder > before && this.isOwn(one) && isSame(one, sent);
      return this.log.list().some(isIt);
    },
  };

  /** Shows the message that was sent; the next one needn't wait for that. */
  private async showSent(): Promise<void> {
    if (!(await this.load())) await this.messages.presentToast('消息已发送，请刷新查看');
  }

  private async load(options?: CallOptions): Promise<boolean> {
    const isLoaded = await this.log.refresh(options);
    if (isLoaded) this.isWhole = true;
    return isLoaded;
  }

  protected isOwn({ userId }: WorkChatMessage): boolean {
    return userId === this.users.userId();
  }

  protected showMenu(message: WorkChatMessage): void {
    if (this.isOwn(message) && !isOverTime(message)) this.recallable.set(message);
  }

  protected readonly recallRequest = once(async (message: WorkChatMessage) => {
    this.recallable.set(undefined);
    if (isOverTime(message)) {
      return this.messages.presentToast('该消息已经超过两分钟,无法撤回');
    }
    const reply = await this.server.post(`${root}/recall`, { id: message.id }, { busy: true });
    if (reply) this.log.remove(message);
  });

  protected showBigImage(message: WorkChatMessage): void {
    // Letting go after a long press isn't a tap.
    if (this.recallable() !== message) void this.viewer.previewPhoto(fileUrl(message.fileId));
  }
}

function isOverTime({ createTime }: WorkChatMessage): boolean {
  return Date.now() - createTime >= chatLimits.recall;
}

interface Sent {
  workId: string;
  userId?: string;
  msgType: string;
  content: string;
  fileId: string;
  thumbnail: string;
}

/** The id of no file may be a number. */
function isSame(one: Pick<Sent, 'content' | 'fileId'> | undefined, other: Sent): boolean {
  return one?.content === other.content && `${one.fileId}` === other.fileId;
}
