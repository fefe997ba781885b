import { Service } from '@angular/core';
import type { CallOptions } from '../../core/server/server';
import type { Pager } from '../../core/server/server-reply';
import type { CaseQuery } from '../frame/case-record';
import { CaseService } from '../frame/case.service';
import { ORVB_CUSTOM_ID } from '../frame/service-channel';

/** The CASEs of the bank that has a repair system of its own. */
@Service()
export class OrvbCaseService extends CaseService {
  protected override readonly customId = ORVB_CUSTOM_ID;

  override queryCase(query: CaseQuery & Pager, options?: CallOptions) {
    return super.queryCase({ ...query, customId: this.customId }, options);
  }
}
