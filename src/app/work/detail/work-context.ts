import type { WorkDetail } from '../work-record';

/** What the decisions about an order depend on beside the order itself. */
export interface WorkContext {
  userId?: string;
  corpId?: string;
  can(right: string): boolean;
  /** Whether the demander has switched a configuration item on. */
  isOn(item: number): boolean;
  /** Whether spare parts are requested for each order. */
  wareApplyConfig: boolean;
  /** How many parts have been replaced; undefined until it is known. */
  wareReplaceCount?: number;
}

export function isEngineer({ engineer }: WorkDetail, { userId }: WorkContext): boolean {
  return !!engineer && engineer === userId;
}

export function isAssigned({ assignEngineerList }: WorkDetail, context: WorkContext): boolean {
  return !!assignEngineerList?.some(({ userId }) => userId === context.userId);
}

/** Whether the user works for the company that handles the order. */
export function isOfCorp({ serviceCorp }: WorkDetail, { corpId }: WorkContext): boolean {
  return !!corpId && corpId === serviceCorp;
}

/** Whether the engineer settles here which spare parts he needs. */
export function wareApply(work: WorkDetail, context: WorkContext): boolean {
  return (
    context.wareApplyConfig &&
    work.finishCheckStatus !== 2 &&
    !!work.phoneConfirmTime &&
    isEngineer(work, context) &&
    isOfCorp(work, context)
  );
}
