import { inject } from '@angular/core';
import { keepsForms } from '../../core/pages/leave-page';
import { publish } from '../../core/records/topics';
import { RecordSteps } from '../../core/sending/record-steps';
import type { CallOptions } from '../../core/server/server';
import { CaseService } from './case.service';
import { KlWorkTopic } from './kl-work-topic';
import { RepairService } from './repair.service';

/** What the server answers to some steps: 0 or 1 when they are taken, else why not. */
export type Verdict = number | { message?: string } | null;

/** Takes the records of the maker's module a step further, from whichever screen. */
export abstract class KlSteps<Detail> extends RecordSteps<Detail> {
  private readonly repairService = inject(RepairService);
  private readonly caseService = inject(CaseService);

  constructor() {
    // A step of a CASE stands in the history of its request, too.
    super(KlWorkTopic.CasePageChanged);
  }

  /**
   * The numbers, lists and records of the whole module: a new CASE changes its repair request, too. After
   * a refusal they show what somebody else has done.
   */
  changed(): void {
    void this.repairService.refreshCount();
    void this.caseService.refreshCount();
    for (const topic of Object.values(KlWorkTopic)) publish(topic);
  }

  /** For a step that is answered with a verdict: if the server refuses it, the user reads why. */
  async sendForVerdict(url: string, body: object, options: CallOptions): Promise<true | undefined> {
    const reply = await this.server.post<Verdict>(url, body, options);
    this.changed();
    const verdict = reply?.data;
    if (verdict === 0 || verdict === 1) return true;
    if (typeof verdict === 'object' && verdict?.message) {
      void this.messages.presentToast(verdict.message);
    }
    return undefined;
  }

  /** Opens what comes next in place of the form, so that "back" doesn't lead to what was sent. */
  goOn(page: string, queryParams: object, replaceUrl = true): Promise<boolean> {
    return this.nav.navigateForward(`/kl/work/${page}`, {
      queryParams,
      replaceUrl,
      info: keepsForms,
    });
  }
}
