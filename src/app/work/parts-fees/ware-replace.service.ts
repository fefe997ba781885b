import { inject, Service } from '@angular/core';
import { newIn, type Proof } from '../../core/sending/delivery';
import { path, Server, type CallOptions } from '../../core/server/server';
import { WorkSteps } from '../work-steps';
import type { WareReplaceDto } from './ware-records';

/** The parts that were replaced for an order, as the server keeps them. */
@Service()
export class WareReplaceService {
  private readonly server = inject(Server);
  private readonly steps = inject(WorkSteps);

  async list(workId: string, options?: CallOptions): Promise<WareReplaceDto[] | undefined> {
    const reply = await this.server.get<WareReplaceDto[] | null>(
      path`/api/wendro/work-ware/replace/list/${workId}`,
      options,
    );
    return reply && (reply.data ?? []);
  }

  /** Adds fitted parts, each with the one that was taken out for it. */
  async add(body: AddedWares, options: CallOptions): Promise<true | undefined> {
    const url = '/api/wendro/work-ware/replace/batchAdd';
    return this.steps.send(url, body, options);
  }

  /** New records have arrived when the order has one that it didn't have before. */
  added(workId: string): Proof<AddedWares, true, unknown> {
    return newIn(
      (_, options) => this.list(workId, options),
      ({ wareUsed }) => wareUsed.usedId ?? '',
      ({ wareUsed }, sent) =>
        sent.wareReplaceDtoList.some((one) => one.wareUsed.wareName === wareUsed.wareName),
    );
  }

  /** Deletes a fitted part with the one that was taken out for it. */
  delete({ wareUsed: { workId, usedId }, wareRecycle }: WareReplaceDto) {
    const recycleId = wareRecycle?.recycleId ?? null;
    const body = { wareUsed: { usedId }, wareRecycle: { recycleId } };
    return this.steps.take(workId, '/api/wendro/work-ware/replace/del', body, {
      before: async () => true,
      since: async (_before, _sent, options) => {
        const list = await this.list(workId, options);
        return list?.every(({ wareUsed }) => wareUsed.usedId !== usedId);
      },
    });
  }
}

interface AddedWares {
  /** Whether the parts come from stock. */
  ifWmsDemander: boolean;
  wareReplaceDtoList: readonly WareReplaceDto[];
}
