import { inject, Service } from '@angular/core';
import { Server } from '../../core/server';

/** The warehouse settings of a demander, by the ids of their items. */
export const WmsConfigItem = {
  /** Spare parts are requested for each work order. */
  WORK_ALLOW_WARE_APPLY: 24,
} as const;

@Service()
export class WmsConfigService {
  private readonly server = inject(Server);

  /** Whether the demander has the setting switched on; undefined when no answer came. */
  async getConfigValueByDemander(
    demanderCorp: string,
    itemId: number,
  ): Promise<boolean | undefined> {
    const reply = await this.server.post<{ itemId: number; value: string }[] | null>(
      '/api/wendro/service-config/demander/getConfigByDemander',
      { demanderCorp, itemIdList: [itemId] },
    );
    return reply && !!reply.data?.some((item) => item.itemId === itemId && item.value === '2');
  }
}
