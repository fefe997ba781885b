import type { CallOptions } from '../server/server';

/**
 * Loads what the `page` of that address shows. When it gets lost, this resolves with undefined, and the
 * load goes on by itself until there is an answer.
 */
export function keepLoading<Answer>(
  load: (options: CallOptions) => Promise<Answer>,
  options: CallOptions = {},
  page = location.href,
): Promise<Answer | undefined> {
  // An overlay may not stay for so long.
  if (options.busy) return load(options);
  // Who says so himself waits for the answer.
  if (options.needed) return load({ ...options, needed: page });
  return new Promise((resolve, reject) => {
    const lost = () => {
      options.lost?.();
      resolve(undefined);
    };
    load({ ...options, needed: page, lost }).then(resolve, reject);
  });
}

/** Asks for what the user needs at once: undefined when that gets lost, of which he is told. */
export function askNow<Answer>(
  ask: (options: CallOptions) => Promise<Answer>,
): Promise<Answer | undefined> {
  return keepLoading(ask, { tell: true });
}
