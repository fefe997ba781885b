import type { WorkDetail } from '../../work-record';

/**
 * For what is kept of a dialog that moves an order: when it has moved on since, and the user has seen that,
 * he starts afresh.
 */
export function draftName(url: string, { workId, workOperateList = [] }: WorkDetail): string {
  return `${url} ${workId} ${workOperateList.length}`;
}
