import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Server } from '../../core/server';
import { publish } from '../../core/topics';
import { CaseService } from './case.service';
import { KlWorkTopic } from './kl-work-topic';
import { RepairService } from './repair.service';

interface Step<Detail, Data> {
  /** What the server has of the record, for when an answer gets lost. */
  find: () => Promise<{ data?: Detail | null } | undefined>;
  /** Whether the step was taken, by what was found. */
  taken: (detail: Detail) => boolean;
  /** Stands in for the data of the lost answer. */
  done: Data;
}

/** Takes records of one kind a step further, from whichever screen. */
export abstract class Steps {
  protected readonly server = inject(Server);
  protected readonly nav = inject(NavController);
  private readonly repairService = inject(RepairService);
  private readonly caseService = inject(CaseService);

  /** Undefined when the step wasn't taken: the user knows by then. */
  protected async post<Detail, Data>(url: string, body: object, step: Step<Detail, Data>) {
    const found = async () => {
      const reply = await step.find();
      return reply && (reply.data && step.taken(reply.data) ? step.done : null);
    };
    const reply = await this.server.post<Data>(`/api/wendro/kl/${url}`, body, {
      busy: true,
      found,
    });
    this.changed();
    return reply;
  }

  /**
   * Renews, behind whatever the user does, the numbers, lists and records of the maker's module: a
   * new CASE changes its repair request, too. After a refusal they show what somebody else has done.
   */
  changed(): void {
    void this.repairService.refreshCount();
    void this.caseService.refreshCount();
    for (const topic of Object.values(KlWorkTopic)) publish(topic);
  }

  /** Opens the result page in place of the screen, so that "back" doesn't lead to a sent form. */
  protected openResult(page: string, queryParams: object, replaceUrl = true): Promise<boolean> {
    return this.nav.navigateForward(`/kl/work/${page}`, { queryParams, replaceUrl });
  }
}
