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

/** Whether the page in front is about another record, as its address says: `isAtAnother(router, 'workId', workId)` */
export function isAtAnother(router: Router, name: string, id: string): boolean {
  const { [name]: shown = id } = router.parseUrl(router.url).queryParams;
  return shown !== id;
}
