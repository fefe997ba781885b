import { askNow } from '../../core/records/keep-loading';
import type { CallOptions } from '../../core/server/server';

/**
 * Asks whether anything speaks against a step before it is sent. `untold`: what holds when the server has
 * nothing to say, or fails to. Undefined ends the step: it was refused or got lost, as the user knows by then.
 */
export function askBefore<Answer>(
  untold: Answer,
  ask: (options: CallOptions) => Promise<{ data?: Answer | null } | undefined>,
): Promise<Answer | undefined> {
  return askNow(async (options) => {
    let isRefused = false;
    const reply = await ask({ ...options, refused: () => (isRefused = true) });
    return isRefused ? undefined : (reply?.data ?? untold);
  });
}
