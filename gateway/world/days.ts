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
  return momentOf(time).slice(0, 16);
}

/** When a day begins. */
export function startOf(day: string): number {
  return Date.parse(`${day}T00:00:00+08:00`);
}

export const hour = 60 * 60 * 1000;
