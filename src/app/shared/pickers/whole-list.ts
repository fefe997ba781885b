import type { LoadPage } from '../../core/records/paged-list';
import type { CallOptions } from '../../core/server/server';

/** For a list that the server sends whole: all of it is the first page. */
export function wholeList<Row>(
  load: (options: CallOptions) => Promise<{ data: readonly Row[] } | undefined>,
): LoadPage<Row> {
  return async ({ pageNum }, options) => {
    if (pageNum > 1) return { data: {} };
    const reply = await load(options);
    return reply && { data: { list: [...(reply.data ?? [])] } };
  };
}
