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

/** For a modal that stands in front like a page of its own. */
export const asPage = { animated: false, showBackdrop: false };

/** Closes the modal or popover with its result, or without one as cancelled. */
export type CloseOverlay<Result> = (result?: Result) => void;

/**
 * For a component that `Overlays` opens: `readonly close = overlayClose<Depot>();`
 * When the component was opened by its address, as a page, this leaves the page.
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
    // The user may have left the page while the component was loading.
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
    // A double tap opens it once.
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
    // Without a backdrop, screen readers would go on reading the page behind: it gets an invisible one.
    if (!overlay.showBackdrop) {
      overlay.showBackdrop = true;
      overlay.style.setProperty('--ion-backdrop-color', 'transparent');
    }
    // Before it is open, since a quick tap closes it while it opens.
    const closed = overlay.onWillDismiss<Result>();
    void overlay.onDidDismiss().then(uncoverPage);
    // The overlay closes when the user leaves the page.
    const leaving = this.router.events
      .pipe(filter((event) => event instanceof NavigationStart))
      .subscribe(() => void overlay.dismiss());
    await overlay.present();
    // The keypad comes up at once when there is one thing to type.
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
