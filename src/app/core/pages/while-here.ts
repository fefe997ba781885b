import type { Router } from '@angular/router';

/** What the work gives; undefined when the user has turned to another page meanwhile. */
export async function whileHere<Result>(
  router: Router,
  work: Promise<Result>,
): Promise<Result | undefined> {
  const { url } = router;
  const result = await work;
  return url === router.url ? result : undefined;
}
