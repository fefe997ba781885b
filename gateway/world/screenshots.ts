import type { FileRecord } from '../../src/app/core/files/file.ts';
import { records } from '../records.ts';
import { refuse } from '../router.ts';
import { files, photo, pictures } from './files.ts';
import { works } from './works.ts';

/** A call with the customer. */
interface Call {
  workId: string;
  screenshot: FileRecord;
}

export const calls = records<Call>(() =>
  works
    .filter(({ phoneConfirmTime }) => phoneConfirmTime)
    .map(({ workId }) => ({ workId, screenshot: photo(pictures.calls) })),
);

/** An engineer's way to the customer. */
interface Way {
  workId: string;
  userId: string;
  kilometers: number;
  screenshot: FileRecord | null;
}

export const ways = records<Way>(() =>
  works.flatMap(({ workId, engineer: userId = '', goList = [] }) =>
    goList.map(({ kilometers }) => {
      return { workId, userId, kilometers, screenshot: photo(pictures.kilometres) };
    }),
  ),
);

export function screenshotOf(fileId: string): FileRecord {
  const isKnown = files.some((one) => one.fileId === fileId);
  return isKnown ? photo(fileId) : refuse('附件不存在，请重新上传！');
}
