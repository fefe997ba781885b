import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import {
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  Router,
  UrlSerializer,
  type Params,
} from '@angular/router';
import { NavController, type NavigationOptions } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { keepsForms } from '../pages/leave-page';

/** Links lead in rounds over these pages: from a machine to its orders, to one of them, and to its machine again. */
const rounds = [
  '/device/device-detail',
  '/kl/work/repair-view/orvb',
  '/kl/work/repair-view/vrl',
  '/kl/work/work-view/orvb',
  '/kl/work/work-view/vrl',
  '/wendro/work-detail',
  '/wendro/work-list/device',
  '/wms/ware-apply-list',
  '/wms/ware-apply-view',
];

type Target = Parameters<NavController['navigateForward']>[0];

/**
 * Ionic keeps one page for each path: a link to an open page would close all pages above it. Here a further
 * page opens, with a path of its own, for another record and at the end of a round, so that "back" leads to
 * where the user came from. Only a form is never open twice for one record: both could be sent.
 */
@Injectable()
export class PageStack extends NavController {
  private readonly pages = inject(Router);
  /** The addresses of the open pages, the one in front last. */
  private open: string[] = [];

  constructor() {
    super(inject(Platform), inject(Location), inject(UrlSerializer), inject(Router));
    this.pages.events.subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      const address = event.urlAfterRedirects;
      const isReplaced = this.pages.currentNavigation()?.extras.replaceUrl;
      const open = isReplaced ? this.open.slice(0, -1) : this.open;
      // The tabs are always the bottom of the stack.
      const isBottom = address.startsWith('/home/');
      const known = isBottom ? 0 : open.findIndex((one) => pathOf(one) === pathOf(address));
      this.open = [...(known < 0 ? open : open.slice(0, known)), address];
    });
  }

  override navigateForward(target: Target, options: NavigationOptions = {}): Promise<boolean> {
    const open = pagesOf(this.open, target);
    const newest = open.at(-1);
    if (!newest) return super.navigateForward(target, options);
    const same = open
      .filter((address) => isAbout(this.pages.parseUrl(address).queryParams, options.queryParams))
      .at(-1);
    // A page that takes a form's place is the one from which the form was opened.
    const goesRound = rounds.includes(`${target}`) && !options.replaceUrl;
    if (same && (!goesRound || same === this.open.at(-1))) {
      return super.navigateForward(pathOf(same), { ...options, info: keepsForms });
    }
    const [, nth = 0] = /;nth=(\d+)/.exec(newest) ?? [];
    return super.navigateForward(`${target};nth=${+nth + 1}`, options);
  }

  override navigateBack(target: Target, options?: NavigationOptions): Promise<boolean> {
    const newest = pagesOf(this.open.slice(0, -1), target).at(-1);
    return super.navigateBack(newest ? pathOf(newest) : target, options);
  }

  /** When a guard leads on to another page, Ionic forgets that this one becomes the bottom of the stack. */
  override async navigateRoot(target: Target, options?: NavigationOptions): Promise<boolean> {
    const leadingOn = this.pages.events.subscribe((event) => {
      if (!(event instanceof NavigationCancel)) return;
      if (event.code === NavigationCancellationCode.Redirect) this.setDirection('root');
    });
    return super.navigateRoot(target, options).finally(() => leadingOn.unsubscribe());
  }
}

function pathOf(address: string): string {
  return address.split('?')[0];
}

/** Whether both queries name the same record, which comes first in them. */
function isAbout(shown: Params, query?: Params | null): boolean {
  const [[name, record] = []] = Object.entries(query ?? {});
  return !name || `${shown[name]}` === `${record}`;
}

/** Which of the open pages have this path, the newest last. */
function pagesOf(open: readonly string[], target: Target): string[] {
  return open.filter((address) => address.split(/[;?]/)[0] === target);
}
