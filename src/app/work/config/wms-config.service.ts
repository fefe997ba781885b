import { inject, Service } from '@angular/core';
import { Server, type CallOptions } from '../../core/server/server';

/** The warehouse settings of a demander, by the ids of their items. */
export const WmsConfigItem = {
  /** Spare parts are requested for each work order. */
  WORK_ALLOW_WARE_APPLY: 24,
} as const;

const allItems = [24, 25, 26, 27, 28, 29, 30, 31];

/** Asks what a demander has switched on; undefined when no answer came. */
@Service()
export class WmsConfigService {
  private readonly server = inject(Server);

  /** The switches by the ids of their items; one that is missing is off. */
  async getConfigByDemander(
    demanderCorp: string,
    itemIdList: readonly number[] = allItems,
    options?: CallOptions,
  ): Promise<ReadonlyMap<number, boolean> | undefined> {
    const reply = await this.server.post<{ itemId: number; value: string }[] | null>(
      '/api/wendro/service-config/demander/getConfigByDemander',
      { demanderCorp, itemIdList },
      options,
    );
    return reply && new Map(reply.data?.map(({ itemId, value }) => [itemId, value === '2']));
  }

  async getConfigValueByDemander(
    demanderCorp: string,
    itemId: number,
    options?: CallOptions,
  ): Promise<boolean | undefined> {
    const config = await this.getConfigByDemander(demanderCorp, [itemId], options);
    return config && !!config.get(itemId);
  }
}
