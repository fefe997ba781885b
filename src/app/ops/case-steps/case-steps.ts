import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { path, type CallOptions } from '../../core/server';
import { isAtAnother } from '../../core/while-here';
import type { AtmCase, CaseDetail } from '../frame/case-record';
import { Steps } from '../frame/steps';

/** Whether a step was taken, by the CASE that the server has and the length of its history. */
export type Taken = (work: AtmCase, traces: number) => boolean;

/** What a step sends: it always names the CASE. */
type Step = Record<string, unknown> & { workCode: string };

/** Takes a CASE one step further, from whichever screen. */
@Service()
export class CaseSteps extends Steps {
  private readonly router = inject(Router);

  find(workCode: string, options?: CallOptions) {
    const url = path`/api/wendro/kl/atmcase/detail/${workCode}`;
    return this.server.get<CaseDetail>(url, options);
  }

  /** What the screen of a step has to know. */
  prepare<Data>(step: string, workCode: string, options?: CallOptions) {
    return this.server.get<Data>(path`/api/wendro/kl/atmcase/${step}/${workCode}`, options);
  }

  /**
   * Posts to atmcase/…; undefined when the step wasn't taken: the user knows by then. `done` stands
   * in for the data of an answer that got lost.
   */
  send<Data>(step: string, body: Step, taken: Taken, done: Data) {
    return this.post<CaseDetail, Data>(`atmcase/${step}`, body, {
      find: () => this.find(body.workCode),
      taken: ({ caseDto, caseTraceDtoList }) =>
        !!caseDto && taken(caseDto, caseTraceDtoList?.length ?? 0),
      done,
    });
  }

  showResult(workCode: string, type: string): Promise<boolean> {
    return this.goOn('case-success', { workCode, type });
  }

  /**
   * Opens what comes next in place of the form, which can't be sent again. One of another CASE, to which
   * the user has turned meanwhile, stays behind it with all that he has entered.
   */
  goOn(page: string, query: { workCode: string; type?: string }): Promise<boolean> {
    return this.openResult(page, query, !isAtAnother(this.router, 'workCode', query.workCode));
  }

  /** Returns to the CASE, which shows the change, unless the user has turned to another one. */
  async showCase(workCode: string): Promise<void> {
    if (isAtAnother(this.router, 'workCode', workCode)) return;
    await this.nav.navigateBack('/kl/work/case-detail', { queryParams: { workCode } });
  }
}
