import {
  ElementRef,
  inject,
  Service,
  type InputSignalWithTransform,
  type Type,
} from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import type { ModalOptions, PopoverOptions } from '@ionic/angular';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { filter } from 'rxjs';
import { isShown, pageLeave } from './leave-page';

/** Closes the modal or popover with its result, or without one as cancelled. */
export type CloseOverlay<Result> = (result?: Result) => void;

/**
 * For a component that `Overlays` opens: `readonly close = overlayClose<Depot>();`
 * Where it was opened by its address, the user leaves the page.
 */
export function overlayClose<Result>(): CloseOverlay<Result> {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const leave = pageLeave();
  return (result) => {
    const overlay = host.closest<HTMLIonModalElement>('ion-modal, ion-popover');
    if (!overlay) return void leave();
    void overlay.dismiss(result, result === undefined ? 'cancel' : 'ok');
  };
}

/** Opens components as modals and popovers; both resolve with the result, or undefined when cancelled. */
@Service()
export class Overlays {
  // Not injected: the app provides them nowhere, to keep them out of its first files.
  private readonly modals = new ModalController();
  private readonly popovers = new PopoverController();
  private readonly router = inject(Router);
  private readonly shown = new Set<unknown>();

  openModal<Component, Result>(
    component: Type<Component> & Closable<Result>,
    inputs: Inputs<Component> = {},
    options: Omit<ModalOptions, 'component' | 'componentProps'> = {},
  ): Promise<Result | undefined> {
    return this.show(component, this.modals, { ...options, componentProps: inputs });
  }

  /** Give the tap as `event` to open it below what was tapped. */
  openPopover<Component, Result>(
    component: Type<Component> & Closable<Result>,
    inputs: Inputs<Component> = {},
    { event, ...options }: Omit<PopoverOptions, 'component' | 'componentProps'> = {},
  ): Promise<Result | undefined> {
    const target = (event as Event | undefined)?.target;
    // Who has turned away while it was loading doesn't get it elsewhere.
    if (target instanceof Element && !isShown(target)) return Promise.resolve(undefined);
    const tapped = target instanceof Element && target.closest('button, ion-button, ion-item');
    const place = tapped ? { event: { target: tapped }, reference: 'trigger' } : { event };
    return this.show(component, this.popovers, { ...options, ...place, componentProps: inputs });
  }

  private async show<Result>(
    component: Closable<Result>,
    controller: ModalController | PopoverController,
    options: object,
  ): Promise<Result | undefined> {
    // The second tap of a double one.
    if (this.shown.has(component)) return undefined;
    this.shown.add(component);
    try {
      return await this.present<Result>(controller.create({ ...options, component }));
    } finally {
      this.shown.delete(component);
    }
  }

  private async present<Result>(
    creation: Promise<HTMLIonModalElement | HTMLIonPopoverElement>,
  ): Promise<Result | undefined> {
    const overlay = await creation;
    // Without a shade, Ionic would let the page behind be read out: it gets one that isn't seen.
    if (!overlay.showBackdrop) {
      overlay.showBackdrop = true;
      overlay.style.setProperty('--ion-backdrop-color', 'transparent');
    }
    // Before it is open, since a quick tap closes it while it opens.
    const closed = overlay.onWillDismiss<Result>();
    void overlay.onDidDismiss().then(uncoverPage);
    // It goes with its page, whoever leaves that.
    const leaving = this.router.events
      .pipe(filter((event) => event instanceof NavigationStart))
      .subscribe(() => void overlay.dismiss());
    await overlay.present();
    // Where there is one thing to type, the keypad comes up at once.
    void overlay.querySelector<HTMLIonInputElement>('ion-input[autofocus]')?.setFocus();
    const { data } = await closed;
    leaving.unsubscribe();
    return data;
  }
}

/** Ionic leaves the page hidden from screen readers when two overlays close at once. */
function uncoverPage(): void {
  if (document.querySelector('ion-modal, ion-popover, ion-alert')) return;
  document.querySelector('ion-router-outlet')?.removeAttribute('aria-hidden');
  document.body.classList.remove('backdrop-no-scroll');
}

type Closable<Result> = Type<{ close: CloseOverlay<Result> }>;

/** What a signal input accepts; never for any other member. */
type InputValue<Member> =
  Member extends InputSignalWithTransform<infer _Read, infer Value> ? Value : never;

type Inputs<Component> = {
  [
    Name in keyof Component as [InputValue<Component[Name]>] extends [never] ? never : Name
  ]?: InputValue<Component[Name]>;
};
