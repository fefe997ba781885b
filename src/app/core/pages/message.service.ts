import { inject, Injector, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import type { AlertButton, AlertOptions, ToastOptions } from '@ionic/angular';
import { LoadingController } from '@ionic/angular/loading-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { filter } from 'rxjs';

type Overlay = Promise<{ dismiss(): Promise<boolean> }>;

/** After this time the user may close the loading overlay and do something else. */
const longestWait = 5_000;

/** Loading overlay, toasts and dialogs: the one way in which screens speak to the user. */
@Service()
export class MessageService {
  private readonly loadings = inject(LoadingController);
  private readonly toasts = inject(ToastController);
  private readonly injector = inject(Injector);
  private loading?: Overlay;
  /** What the user waits for on the present page, and the overlay that says so. */
  private readonly awaited = new Set<Promise<unknown>>();
  private awaiting?: Overlay;
  /** How long until the user may close it: not at all when he has closed one on this page before. */
  private patience = longestWait;
  /** The loading overlays of the present page, also those that aren't up yet. */
  private readonly ofPage: Overlay[] = [];
  /** The open dialogs that can be cancelled: leaving the page does so. */
  private readonly questions = new Set<HTMLIonAlertElement>();
  private toast?: Overlay;
  /** The toasts on the screen by their texts, without those that are fading. */
  private readonly shownToasts = new Map<string, Overlay>();

  constructor() {
    // Not at its end: by then the new page may have opened overlays of its own.
    inject(Router)
      .events.pipe(filter((event) => event instanceof NavigationStart))
      .subscribe(() => {
        this.stopWaiting(longestWait);
        for (const overlay of this.ofPage.splice(0)) void close(overlay);
        for (const question of this.questions) void question.dismiss(undefined, 'cancel');
      });
  }

  /**
   * Shows a loading overlay until the work has ended or failed. Quick work shows none, and during slow
   * work the user can close it.
   */
  async loadingWhile<Result>(work: Promise<Result>): Promise<Result> {
    this.awaited.add(work);
    setTimeout(() => {
      if (this.awaited.has(work)) this.awaiting ??= this.showAwaiting();
    }, 150);
    try {
      return await work;
    } finally {
      this.awaited.delete(work);
      // Work that follows at once keeps the overlay, which would flash otherwise.
      setTimeout(() => {
        if (this.awaited.size) return;
        void close(this.awaiting);
        this.awaiting = undefined;
      });
    }
  }

  private async showAwaiting() {
    const overlay = await this.showLoading2();
    setTimeout(() => {
      overlay.message = '网络较慢，轻点屏幕可先进行其他操作';
      overlay.backdropDismiss = true;
    }, this.patience);
    void overlay.onWillDismiss().then(({ role }) => role === 'backdrop' && this.stopWaiting(0));
    return overlay;
  }

  /** The user has turned to something else, for which he may have to wait too. */
  private stopWaiting(patience: number): void {
    this.patience = patience;
    this.awaited.clear();
    this.awaiting = undefined;
  }

  async showLoading(): Promise<void> {
    await (this.loading = this.showLoading2());
  }

  hideLoading(): Promise<void> {
    return close(this.loading);
  }

  /** Opens an overlay that the caller closes. */
  showLoading2() {
    const overlay = this.openLoading();
    this.ofPage.push(overlay);
    return overlay;
  }

  async presentToast(
    message: string,
    duration?: number,
    position?: ToastOptions['position'],
  ): Promise<void> {
    await (this.toast = this.openToast({
      message,
      duration: duration || 1500,
      position: position || 'top',
    }));
  }

  /** Tells the user that no answer came. */
  tellLost(): void {
    void this.presentToast('网络异常，请稍后重试');
  }

  hideToast(): Promise<void> {
    return close(this.toast);
  }

  /** A toast that stays until the user closes it. */
  async presentToastWithOptions(message: string): Promise<void> {
    await this.openToast({ message, position: 'top', buttons: [{ text: 'Done', role: 'cancel' }] });
  }

  /** Asks the user: true on "确定" alone, false whichever other way the dialog closes. */
  async presentConfirm(message: string): Promise<boolean> {
    const buttons = [
      { text: '取消', role: 'cancel' },
      { text: '确定', role: 'confirm' },
    ];
    return (await this.ask({ message, buttons })) === 'confirm';
  }

  /** Resolves when the dialog closes, as the others do. */
  async presentAlert(message: string): Promise<void> {
    await this.ask({ message, buttons: ['确定'] });
  }

  async presentMsg(header: string, message: string): Promise<void> {
    await this.ask({ header, message, buttons: ['确定'] });
  }

  /** Resolves with the role of the button that was pressed. */
  presentAlertButton(message: string, { buttons }: { buttons: AlertButton[] }) {
    return this.ask({ message, buttons });
  }

  /** Opens any dialog; resolves with the role of what closed it. */
  async ask(options: AlertOptions): Promise<string | undefined> {
    // Loaded with the first dialog, to keep the first files small.
    const { AlertController } = await import('@ionic/angular/alert-controller');
    const dialog = await this.injector.get(AlertController).create({
      ...options,
      // The server breaks lines with a tag; any other markup is shown as it is written.
      message: `${options.message ?? ''}`.replace(/<br *\/?>/gi, '\n'),
    });
    // Before it is open, since a quick tap closes it while it opens.
    const closed = dialog.onWillDismiss();
    const mayCancel = options.buttons?.some((one) => typeof one === 'object' && isCancel(one));
    if (mayCancel) this.questions.add(dialog);
    await dialog.present();
    const { role } = await closed;
    this.questions.delete(dialog);
    return role;
  }

  private async openLoading() {
    const overlay = await this.loadings.create({ spinner: 'lines', showBackdrop: false });
    await overlay.present();
    return overlay;
  }

  /** Several taps may tell the same thing: it is shown once. */
  private openToast(options: ToastOptions & { message: string }): Overlay {
    const { message } = options;
    const toast = this.shownToasts.get(message) ?? this.newToast(options);
    this.shownToasts.set(message, toast);
    return toast;
  }

  private async newToast(options: ToastOptions & { message: string }) {
    const toast = await this.toasts.create(options);
    void toast.onWillDismiss().then(() => this.shownToasts.delete(options.message));
    await toast.present();
    return toast;
  }
}

function isCancel({ role }: AlertButton): boolean {
  return role === 'cancel';
}

async function close(overlay?: Overlay): Promise<void> {
  await (await overlay)?.dismiss();
}
