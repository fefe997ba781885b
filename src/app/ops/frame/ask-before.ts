import { askNow } from '../../core/first-try';
import type { CallOptions } from '../../core/server';

/**
 * Asks whether anything speaks against a step before it is sent: null when nothing does, also when the
 * server fails to tell. Undefined ends the step: it was refused or got lost, as the user knows by then.
 */
export function askBefore<Answer>(
  ask: (options: CallOptions) => Promise<{ data?: Answer | null } | undefined>,
): Promise<Answer | null | undefined> {
  return askNow(async (options) => {
    let isRefused = false;
    const reply = await ask({ ...options, refused: () => (isRefused = true) });
    return isRefused ? undefined : (reply?.data ?? null);
  });
}
