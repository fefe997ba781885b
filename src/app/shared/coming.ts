import type { Route } from '@angular/router';

/** A route whose screen is still to be built; the page names what will stand there. */
export function coming(path: string, title: string): Route {
  return {
    path,
    data: { coming: title },
    loadComponent: () => import('./coming-page').then((m) => m.ComingPage),
  };
}
