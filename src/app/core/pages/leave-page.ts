import { ElementRef, inject } from '@angular/core';
import { Router, type Navigation } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

/** The `info` of a navigation: what it tells the pages that it closes and opens. */
export interface NavigationInfo {
  keepsForms?: boolean;
  /** The first answer that the opened page needs: see `loadAhead`. */
  ahead?: Promise<unknown>;
}

/**
 * For a navigation that the user didn't ask for, or that ends a step: `navigateForward(page, { info: keepsForms })`
 * Forms on the pages that it closes stay kept.
 */
export const keepsForms: NavigationInfo = { keepsForms: true };

export function infoOf(navigation: Navigation | null): NavigationInfo {
  return navigation?.extras.info ?? {};
}

/**
 * Tells a page whether it is still in front, for what it does after a wait:
 * `private readonly isHere = pageInFront();`
 * What isn't a page itself takes `whileHere`.
 */
export function pageInFront(): () => boolean {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const router = inject(Router);
  const path = pathOf(router);
  // A page that slides away isn't hidden yet, but the address is already another one.
  return () => isShown(page) && path === pathOf(router);
}

/** Whether the element stands on the page in front. */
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
 * It goes back to `address`, or where the arrow in the header leads. If the user has left the page
 * meanwhile, nothing happens.
 */
export function pageLeave(): (address?: string) => Promise<void> {
  const nav = inject(NavController);
  const isHere = pageInFront();
  return async (address) => {
    if (!isHere()) return;
    await (address ? nav.navigateBack(address) : goBack(nav));
  };
}

/** Leads where the header's arrow does: to the page before, or to the workbench when there is none. */
export async function goBack(nav: NavController): Promise<void> {
  if (!(await nav.pop())) await nav.navigateBack('/home/wendro');
}
