import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { infoOf, type NavigationInfo } from '../pages/leave-page';
import { withTimeout } from '../pages/waiting';

/**
 * For a screen whose first data the page before may have asked for already, by `loadAhead`:
 * `private readonly load = loadedAhead(loadLoan);`
 * The first call gives that answer, if there is one. All others load.
 */
export function loadedAhead<Args extends unknown[], Answer>(
  load: (...args: Args) => Promise<Answer>,
): typeof load {
  let ahead = infoOf(inject(Router).currentNavigation()).ahead as Promise<Answer> | undefined;
  return async (...args) => {
    const first = ahead;
    ahead = undefined;
    return (await first) ?? load(...args);
  };
}

/**
 * For the page before: `navigateForward(…, { info: await loadAhead(loadLoan()) })`
 * It waits a moment for the answer, since a screen that has it when it opens is drawn only once.
 */
export async function loadAhead(ahead: Promise<unknown>): Promise<NavigationInfo> {
  await withTimeout(ahead, 50);
  return { ahead };
}
