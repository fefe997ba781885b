import { Service } from '@angular/core';
import { keepsForms } from '../../core/pages/leave-page';
import { path, type CallOptions } from '../../core/server/server';
import type { CaseDetail } from '../frame/case-record';
import { KlSteps } from '../frame/kl-steps';

export const root = '/api/wendro/kl/atmcase';

/** Takes a CASE one step further, from whichever screen. */
@Service()
export class CaseSteps extends KlSteps<CaseDetail> {
  protected find(workCode: string, options?: CallOptions) {
    const url = root + path`/detail/${workCode}`;
    return this.server.get<CaseDetail>(url, options);
  }

  protected entriesOf(userName: string, { caseTraceDtoList }: CaseDetail): number {
    return (caseTraceDtoList ?? []).filter(({ oppeoplename }) => oppeoplename === userName).length;
  }

  /** What the screen of a step has to know. */
  prepare<Data>(step: string, workCode: string, options?: CallOptions) {
    return this.server.get<Data>(root + path`/${step}/${workCode}`, options);
  }

  showResult(workCode: string, type: string): Promise<boolean> {
    return this.goOn('case-success', { workCode, type });
  }

  /** Returns to the CASE, which shows the change. */
  showCase(workCode: string): Promise<boolean> {
    const queryParams = { workCode };
    return this.nav.navigateBack('/kl/work/case-detail', { queryParams, info: keepsForms });
  }
}
