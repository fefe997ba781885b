import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { path, Server, type CallOptions } from '../../core/server';
import type { AtmCase, CaseDetail } from '../frame/case-record';

/** Whether a step was taken, by the CASE that the server has. */
export type Taken = (work: AtmCase) => boolean;

/** Takes a CASE one step further, from whichever screen. */
@Service()
export class CaseSteps {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);

  find(workCode: string, options?: CallOptions) {
    const url = path`/api/wendro/kl/atmcase/detail/${workCode}`;
    return this.server.get<CaseDetail>(url, options);
  }

  /** Posts to atmcase/…; undefined when the step wasn't taken: the user knows by then. */
  send<Data>(step: string, body: object & { workCode: string }, taken: Taken, busy = true) {
    const found = async () => {
      const reply = await this.find(body.workCode);
      // An answer without data is what most steps get.
      return reply && (reply.data?.caseDto && taken(reply.data.caseDto) ? ('' as Data) : null);
    };
    const url = `/api/wendro/kl/atmcase/${step}`;
    return this.server.post<Data>(url, body, { busy, tell: true, found });
  }

  /** Opens the result page in place of the screen, so that "back" doesn't lead to a sent form. */
  showResult(workCode: string, type: string): Promise<boolean> {
    return this.nav.navigateForward('/kl/work/case-success', {
      queryParams: { workCode, type },
      replaceUrl: true,
    });
  }
}
