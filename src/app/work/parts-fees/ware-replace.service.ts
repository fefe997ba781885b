import { inject, Service } from '@angular/core';
import { path, Server, type CallOptions, type SendOptions } from '../../core/server';
import { publish } from '../../core/topics';
import { WorkTopics } from '../../core/work-order';
import type { WareReplaceDto } from './ware-records';

/** The parts that were replaced for an order, as the server keeps them. */
@Service()
export class WareReplaceService {
  private readonly server = inject(Server);

  async list(workId: string, options?: CallOptions): Promise<WareReplaceDto[] | undefined> {
    const reply = await this.server.get<WareReplaceDto[] | null>(
      path`/api/wendro/work-ware/replace/list/${workId}`,
      options,
    );
    return reply && (reply.data ?? []);
  }

  /** `before`: what the server had at the first try; anything else it has by now is what was sent. */
  add(body: AddedWares, before: readonly WareReplaceDto[]) {
    const ids = before.map(({ wareUsed }) => wareUsed.usedId);
    return this.change('/api/wendro/work-ware/replace/batchAdd', body, async () => {
      const list = await this.list(body.wareReplaceDtoList[0].wareUsed.workId);
      return list && (list.some(({ wareUsed }) => !ids.includes(wareUsed.usedId)) || null);
    });
  }

  /** Deletes both halves. */
  delete({ wareUsed: { workId, usedId }, wareRecycle }: WareReplaceDto) {
    const recycleId = wareRecycle?.recycleId ?? null;
    const body = { wareUsed: { usedId }, wareRecycle: { recycleId } };
    return this.change('/api/wendro/work-ware/replace/del', body, async () => {
      const list = await this.list(workId);
      return list && (!list.some(({ wareUsed }) => wareUsed.usedId === usedId) || null);
    });
  }

  private async change(address: string, body: object, found: SendOptions<unknown>['found']) {
    const reply = await this.server.post<unknown>(address, body, { busy: true, found });
    // It tells their number, also to whoever goes back without finishing the order.
    publish(WorkTopics.WorkDetailPageChanged);
    return reply;
  }
}

interface AddedWares {
  /** Whether the parts come from stock. */
  ifWmsDemander: boolean;
  wareReplaceDtoList: readonly WareReplaceDto[];
}
