import { KlWorkTopic } from '../frame/kl-work-topic';
import { ServiceChannel } from '../frame/service-channel';

/** The pages that show the requests and work orders of a channel. */
export interface RepairChannel {
  repairView: string;
  workView: string;
  /** Tells the page of a request that it has changed. */
  changed: string;
}

const channels: Record<string, RepairChannel | undefined> = {
  [ServiceChannel.ORVB]: {
    repairView: '/kl/work/repair-view/orvb',
    workView: '/kl/work/work-view/orvb',
    changed: KlWorkTopic.OrvbRepairDetailPageChanged,
  },
  [ServiceChannel.ONLINE_REPAIR]: {
    repairView: '/kl/work/repair-view/vrl',
    workView: '/kl/work/work-view/vrl',
    changed: KlWorkTopic.VrlRepairDetailPageChanged,
  },
};

/** Undefined for a channel that has no pages. */
export function channelOf(serviceId?: string): RepairChannel | undefined {
  return channels[`${serviceId}`];
}
