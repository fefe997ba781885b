import { Service } from '@angular/core';
import { workRouterOf, type WorkRouter, type WorkRouterKey } from './work-router';

/** The list that the user has last chosen from a menu; before that an empty record. */
@Service()
export class ChosenList {
  workRouter: WorkRouter = {};

  getWorkRouter(key: WorkRouterKey): WorkRouter {
    return (this.workRouter = workRouterOf(key));
  }
}
