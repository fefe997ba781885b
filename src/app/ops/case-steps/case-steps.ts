import { Service } from '@angular/core';
import { path, type CallOptions } from '../../core/server';
import type { AtmCase, CaseDetail } from '../frame/case-record';
import { Steps } from '../frame/steps';

/** Whether a step was taken, by the CASE that the server has and the length of its history. */
export type Taken = (work: AtmCase, traces: number) => boolean;

/** What a step sends: it always names the CASE. */
type Step = Record<string, unknown> & { workCode: string };

/** Takes a CASE one step further, from whichever screen. */
@Service()
export class CaseSteps extends Steps {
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
    return this.openResult('case-success', { workCode, type });
  }

  /** Returns to the CASE, which shows the change. */
  showCase(workCode: string): Promise<boolean> {
    return this.nav.navigateBack('/kl/work/case-detail', { queryParams: { workCode } });
  }
}
