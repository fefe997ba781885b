import { ElementRef, inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

/**
 * For a navigation that the user didn't ask for, or that ends a step: `navigateForward(page, { info: keepsForms })`
 * Forms on the pages that it closes stay kept.
 */
export const keepsForms = 'keeps forms';

/**
 * Tells a page whether it is still in front, for what it does after a wait:
 * `private readonly isHere = pageInFront();`
 * What isn't a page itself takes `whileHere`.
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

/** What the work gives, or undefined when the user has turned to another page meanwhile. */
export async function whileHere<Result>(
  router: Router,
  work: Promise<Result>,
): Promise<Result | undefined> {
  const { url } = router;
  const result = await work;
  return url === router.url ? result : undefined;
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
