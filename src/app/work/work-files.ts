import type { AttachmentFile } from '../core/file';
import { fileUrl } from '../core/file.service';
import type { WorkFile } from './work-record';

/** The kinds of stored files that can be shown, by their format. */
const types: Record<number, string | undefined> = { 1: 'image/', 2: 'video/' };

/** Stored pictures and videos as attachments; other files are left out. */
export function listFiles(files: readonly WorkFile[] = []): AttachmentFile[] {
  return files.flatMap(({ fileId, format, size }) => {
    const type = types[format];
    return type ? [{ id: fileId, type, size, url: fileUrl(fileId) }] : [];
  });
}

/** Pictures of which only the ids are known; "0" and "" are none. */
export function listPictures(fileIds: readonly (string | undefined)[] = []): AttachmentFile[] {
  return fileIds
    .filter((id) => !!id && id !== '0')
    .map((id = '') => ({ id, type: 'image/', url: fileUrl(id) }));
}
