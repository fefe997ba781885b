/** The day of a time as "yyyy-MM-dd", on the country's one clock. */
export function dayOf(time: number): string {
  return new Date(time + 8 * hour).toISOString().slice(0, 10);
}

/** A time as "yyyy-MM-dd HH:mm". */
export function timeOf(time: number): string {
  return new Date(time + 8 * hour).toISOString().slice(0, 16).replace('T', ' ');
}

/** When a day begins. */
export function startOf(day: string): number {
  return Date.parse(`${day}T00:00:00+08:00`);
}

export const hour = 60 * 60 * 1000;
