import type { WorkDetail } from '../../work-record';

/**
 * The name under which a dialog that moves an order is kept. It changes with the order's history: once the
 * order has moved on, the dialog starts afresh.
 */
export function draftName(url: string, { workId, workOperateList = [] }: WorkDetail): string {
  return `${url} ${workId} ${workOperateList.length}`;
}
