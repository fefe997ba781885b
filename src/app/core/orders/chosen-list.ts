import { Service } from '@angular/core';
import { workRouterOf, type WorkRouter, type WorkRouterKey } from './work-router';

/** The list that the user has last chosen from a menu; before that an empty record. */
@Service()
export class ChosenList {
  workRouter: WorkRouter = {};

  /** Chooses the list of this key, and gives what describes it. */
  getWorkRouter(key: WorkRouterKey): WorkRouter {
    return (this.workRouter = workRouterOf(key));
  }
}
