import { toMinute } from '../../core/texts/utils';

const eightHours = 8 * 60 * 60 * 1000;

/** The present time as the server's texts have it: on the country's one clock, wherever the phone is. */
export function serverNow(): string {
  return toMinute(new Date(Date.now() + eightHours).toISOString()).replace('T', ' ');
}
