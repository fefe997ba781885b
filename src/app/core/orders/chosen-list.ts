import { Service } from '@angular/core';
import { workRouterOf, type WorkRouter, type WorkRouterKey } from './work-router';

/** The list that the user has chosen last from a menu; without a key until he has. */
@Service()
export class ChosenList {
  workRouter: WorkRouter = {};

  getWorkRouter(key: WorkRouterKey): WorkRouter {
    return (this.workRouter = workRouterOf(key));
  }
}
