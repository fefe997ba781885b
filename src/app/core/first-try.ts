import type { CallOptions } from './server';

/**
 * Loads what a page shows. When it gets lost, this resolves, and the load goes on by itself until there
 * is an answer.
 */
export function firstTry(
  load: (options: CallOptions) => Promise<void>,
  options: CallOptions = {},
): Promise<void> {
  // An overlay may not stay for so long, and who says "needed" himself waits for the answer.
  if (options.busy || options.needed) return load(options);
  return new Promise((resolve, reject) => {
    const lost = () => {
      options.lost?.();
      resolve();
    };
    load({ ...options, needed: true, lost }).then(resolve, reject);
  });
}
