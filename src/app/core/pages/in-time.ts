/** What the work gives; undefined when it takes longer than so many milliseconds. */
export function inTime<Result>(work: Promise<Result>, time: number): Promise<Result | undefined> {
  const late = new Promise<undefined>((resolve) => setTimeout(resolve, time, undefined));
  return Promise.race([work, late]);
}
