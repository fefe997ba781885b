import { inject } from '@angular/core';
import { Router } from '@angular/router';

/**
 * What a screen begins with can be asked for on the way there, while that is still being checked. The
 * page before hands it over, `navigateForward(…, { info: await loadAhead(load()) })`, and takes `load` from
 * where the screen has it. Later loads ask again, and so does the first when that one gave nothing.
 */
export function loadedAhead<Args extends unknown[], Answer>(
  load: (...args: Args) => Promise<Answer>,
): typeof load {
  let ahead = inject(Router).currentNavigation()?.extras.info as Ahead<Answer> | undefined;
  return async (...args) => {
    const first = ahead?.answer;
    ahead = undefined;
    return (await first) ?? load(...args);
  };
}

interface Ahead<Answer> {
  answer: Promise<Answer>;
}

/** Waits a moment for the answer: a screen that has it when it opens is drawn only once. */
export async function loadAhead<Answer>(answer: Promise<Answer>): Promise<Ahead<Answer>> {
  await Promise.race([answer, new Promise((opens) => setTimeout(opens, 50))]);
  return { answer };
}
