import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { path, Server, type CallOptions } from '../../core/server';
import type { AtmCase, CaseDetail } from '../frame/case-record';

/** Whether a step was taken, by the CASE that the server has and the length of its history. */
export type Taken = (work: AtmCase, traces: number) => boolean;

/** What a step sends: it always names the CASE. */
type Step = Record<string, unknown> & { workCode: string };

/** Takes a CASE one step further, from whichever screen. */
@Service()
export class CaseSteps {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);

  find(workCode: string, options?: CallOptions) {
    const url = path`/api/wendro/kl/atmcase/detail/${workCode}`;
    return this.server.get<CaseDetail>(url, options);
  }

  /**
   * Posts to atmcase/…; undefined when the step wasn't taken: the user knows by then. `done` stands
   * in for the data of an answer that got lost.
   */
  send<Data>(step: string, body: Step, taken: Taken, done: Data) {
    const found = async () => {
      const reply = await this.find(body.workCode);
      const { caseDto, caseTraceDtoList } = reply?.data ?? {};
      return reply && (caseDto && taken(caseDto, caseTraceDtoList?.length ?? 0) ? done : null);
    };
    return this.server.post<Data>(path`/api/wendro/kl/atmcase/${step}`, body, {
      busy: true,
      found,
    });
  }

  /** Opens the result page in place of the screen, so that "back" doesn't lead to a sent form. */
  showResult(workCode: string, type: string): Promise<boolean> {
    return this.nav.navigateForward('/kl/work/case-success', {
      queryParams: { workCode, type },
      replaceUrl: true,
    });
  }

  /** Returns to the CASE, which shows the change. */
  showCase(workCode: string): Promise<boolean> {
    return this.nav.navigateBack('/kl/work/case-detail', { queryParams: { workCode } });
  }
}
