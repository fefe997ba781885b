import { toMinute } from '../../src/app/core/texts/utils.ts';

/** A time as "yyyy-MM-dd HH:mm:ss", on the country's one clock. */
export function momentOf(time: number): string {
  return new Date(time + 8 * hour).toISOString().slice(0, 19).replace('T', ' ');
}

/** Its day alone, "yyyy-MM-dd". */
export function dayOf(time: number): string {
  return momentOf(time).slice(0, 10);
}

/** Without the seconds. */
export function timeOf(time: number): string {
  return toMinute(momentOf(time));
}

/** When a day begins. */
export function startOf(day: string): number {
  return Date.parse(`${day}T00:00:00+08:00`);
}

export const hour = 60 * 60 * 1000;

/**
 * When the seeded records of a list came about, newest first, ten a day: today's since midnight,
 * those of the days before in working hours.
 */
export function createdAt(index: number, now: number): number {
  const place = index % 10;
  const midnight = startOf(dayOf(now));
  const time =
    index < 10
      ? now - ((place + 1) / 11) * (now - midnight)
      : midnight - Math.floor(index / 10) * 24 * hour + (17.8 - place * 0.93) * hour;
  return Math.round(time);
}
