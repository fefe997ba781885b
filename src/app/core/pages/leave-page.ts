import { ElementRef, inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

/**
 * Whether the page is still in front, for what it does after a wait:
 * `private readonly isHere = pageInFront();`
 */
export function pageInFront(): () => boolean {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const router = inject(Router);
  const path = pathOf(router);
  // While it slides away, it isn't hidden yet.
  return () => isShown(page) && path === pathOf(router);
}

/** Whether it stands on a page that is in view. */
export function isShown(element: Element): boolean {
  return element.isConnected && !element.closest('.ion-page-hidden');
}

function pathOf({ url }: Router): string {
  return url.split('?')[0];
}

/**
 * For a page that closes once its work is done: `private readonly leave = pageLeave();`
 * It goes back to the page of that address, or as the arrow in its header does: to the workbench when
 * it was opened directly. Whoever has left the page himself meanwhile stays where he is.
 */
export function pageLeave(): (address?: string) => Promise<void> {
  const nav = inject(NavController);
  const isHere = pageInFront();
  return async (address) => {
    if (!isHere()) return;
    if (address || !(await nav.pop())) await nav.navigateBack(address ?? '/home/wendro');
  };
}
