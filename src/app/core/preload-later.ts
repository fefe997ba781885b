import { Service } from '@angular/core';
import { PreloadAllModules, type Route } from '@angular/router';
import { mergeMap, timer, type Observable } from 'rxjs';

/** Loads all other screens in the background, but not while the first one still needs the line. */
@Service()
export class PreloadLater extends PreloadAllModules {
  override preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    return super.preload(route, () => timer(3000).pipe(mergeMap(load)));
  }
}
