import { inject } from '@angular/core';
import { Router } from '@angular/router';

/**
 * On a weak line every round trip counts: what a screen begins with can be asked for while the way
 * there is still being checked. The page before hands it over, `navigateForward(…, { info: load() })`,
 * and takes `load` from where the screen has it. Later loads ask again.
 */
export function firstAnswer<Id, Answer>(load: (id: Id) => Promise<Answer>): typeof load {
  let ahead = inject(Router).currentNavigation()?.extras.info as Promise<Answer> | undefined;
  return (id) => {
    const answer = ahead ?? load(id);
    ahead = undefined;
    return answer;
  };
}
