import { Service } from '@angular/core';
import { PreloadAllModules, type Route } from '@angular/router';
import { from, mergeMap, type Observable } from 'rxjs';
import { whenIdle } from '../pages/waiting';

/**
 * Loads all other screens in the background: after the first one, which needs the line for itself, and one
 * by one while the phone has nothing to do for the user.
 */
@Service()
export class PreloadLater extends PreloadAllModules {
  private turn = new Promise<void>((start) => setTimeout(start, 3000));

  override preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    return super.preload(route, () => {
      this.turn = this.turn.then(whenIdle);
      return from(this.turn).pipe(mergeMap(load));
    });
  }
}
