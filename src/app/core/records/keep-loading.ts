import type { CallOptions } from '../server/server';

/**
 * Loads what a page shows. When the call gets lost, this resolves with undefined, and the load goes on by
 * itself until there is an answer, while the user is on the `page` of that address, or 'everywhere'.
 * For a record, a list, numbers and what a form needs, `PageRecord`, `PagedList`, `Counters` and `Needed` do
 * this.
 */
export function keepLoading<Answer>(
  load: (options: CallOptions) => Promise<Answer>,
  options: CallOptions = {},
  page = location.href,
): Promise<Answer | undefined> {
  // The loading overlay can't stay for so long.
  if (options.busy) return load(options);
  // A caller that says `needed` itself waits for the answer.
  if (options.needed) return load({ ...options, needed: page });
  return new Promise((resolve, reject) => {
    const lost = () => {
      options.lost?.();
      resolve(undefined);
    };
    load({ ...options, needed: page, lost }).then(resolve, reject);
  });
}

/** Asks what the user can't go on without. When it gets lost, he is told, and this gives undefined. */
export function askNow<Answer>(
  ask: (options: CallOptions) => Promise<Answer>,
): Promise<Answer | undefined> {
  return keepLoading(ask, { tell: true });
}
