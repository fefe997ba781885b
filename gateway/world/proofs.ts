import type { FileRecord } from '../../src/app/core/file.ts';
import { records } from '../records.ts';
import { refuse } from '../router.ts';
import { files, photo, pictures } from './files.ts';
import { works } from './works.ts';

/** A screenshot of the call with the customer, or of the way to him. */
interface Proof {
  workId: string;
  of: 'call' | 'way';
  file: FileRecord;
}

const proofs = records<Proof>(() =>
  works.flatMap(({ workId, phoneConfirmTime, goList }) => [
    ...(phoneConfirmTime ? [{ workId, of: 'call' as const, file: photo(pictures.calls) }] : []),
    ...(goList ? [{ workId, of: 'way' as const, file: photo(pictures.kilometres) }] : []),
  ]),
);

/** The latest one. */
export function proofOf(workId: string, of: Proof['of']): FileRecord | null {
  return proofs.filter((one) => one.workId === workId && one.of === of).at(-1)?.file ?? null;
}

export function keepProof(workId: string, of: Proof['of'], fileId: string): void {
  const known = files.some((one) => one.fileId === fileId);
  proofs.push({ workId, of, file: known ? photo(fileId) : refuse('附件不存在，请重新上传！') });
}
