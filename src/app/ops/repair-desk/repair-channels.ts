import { ServiceChannel } from '../frame/service-channel';

/** The pages that show the requests and work orders of a channel. */
export interface RepairChannel {
  repairView: string;
  workView: string;
}

const channels: Record<string, RepairChannel | undefined> = {
  [ServiceChannel.ORVB]: {
    repairView: '/kl/work/repair-view/orvb',
    workView: '/kl/work/work-view/orvb',
  },
  [ServiceChannel.ONLINE_REPAIR]: {
    repairView: '/kl/work/repair-view/vrl',
    workView: '/kl/work/work-view/vrl',
  },
};

/** Undefined for a channel that has no pages. */
export function channelOf(serviceId?: string): RepairChannel | undefined {
  return channels[`${serviceId}`];
}
