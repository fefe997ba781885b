import { inject, Service } from '@angular/core';
import { Needed } from '../../core/records/needed';
import { Server, type CallOptions } from '../../core/server/server';
import { ConfigItemValue } from './config-items';

/** What a demander has switched on; in an empty one everything is off. */
export class ServiceConfig {
  private readonly values: ReadonlyMap<number, string>;

  constructor(items: readonly { itemId: number; itemValue: string }[] = []) {
    this.values = new Map(items.map(({ itemId, itemValue }) => [itemId, itemValue]));
  }

  isOn(item: number): boolean {
    return this.values.get(item) === ConfigItemValue.ALLOW;
  }

  /** The value of an item that is no switch; empty when the demander hasn't set it. */
  text(item: number): string {
    return this.values.get(item) ?? '';
  }
}

/** Asks what a demander has switched on; undefined when that got lost. */
@Service()
export class DataConfigService {
  private readonly server = inject(Server);

  getCorpConfigData(corpId: string, itemIdList: readonly number[], options?: CallOptions) {
    return this.load('/api/wendro/service-config/corp/getConfig', { corpId, itemIdList }, options);
  }

  /** What this order's demander has switched on. */
  getDemanderConfigData(workId: string, itemIdList: readonly number[], options?: CallOptions) {
    const path = '/api/wendro/service-config/demander/getConfig';
    return this.load(path, { workId, itemIdList }, options);
  }

  private async load(
    path: string,
    body: object,
    options?: CallOptions,
  ): Promise<ServiceConfig | undefined> {
    const reply = await this.server.post<{ itemId: number; itemValue: string }[] | null>(
      path,
      body,
      options,
    );
    // A needed call has an answer by now: what the server refuses to tell is off.
    return reply || options?.needed ? new ServiceConfig(reply?.data ?? []) : undefined;
  }
}

/** For a form that needs to know it. What the server refuses to tell is off. */
export function neededConfig(came?: (config: ServiceConfig) => void): Needed<ServiceConfig> {
  return new Needed(new ServiceConfig(), came);
}
