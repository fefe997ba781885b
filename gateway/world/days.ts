import { toMinute } from '../../src/app/core/texts/utils.ts';

/** A time as "yyyy-MM-dd HH:mm:ss", on the country's one clock. */
export function momentOf(time: number): string {
  return new Date(time + 8 * hour).toISOString().slice(0, 19).replace('T', ' ');
}

/** The day of a time, "yyyy-MM-dd", on the same clock. */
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

/** The present of the seeded records. It stays when they are made anew: their ids hold their days. */
export const seededAt = Date.now();

/**
 * When the seeded records of a list came about, newest first, ten a day: those of the newest day since
 * its midnight, those of the days before in working hours. Before eight o'clock the newest day is
 * yesterday: the steps that were taken since need their time.
 */
export function createdAt(index: number): number {
  const place = index % 10;
  const midnight = startOf(dayOf(seededAt - 8 * hour));
  const time =
    index < 10
      ? midnight + ((10 - place) / 11) * Math.min(seededAt - midnight, 24 * hour)
      : midnight - Math.floor(index / 10) * 24 * hour + (17.8 - place * 0.93) * hour;
  return Math.round(time);
}
