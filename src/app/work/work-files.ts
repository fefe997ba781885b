import { FileFormat, type AttachmentFile, type FileRecord } from '../core/files/file';
import { fileUrl } from '../core/files/file-url';

/** The kinds of stored files that can be shown. */
const types: Record<number, string | undefined> = {
  [FileFormat.IMAGE]: 'image/',
  [FileFormat.VIDEO]: 'video/',
};

/** Stored pictures and videos as attachments; other files are left out. */
export function listFiles(files?: readonly FileRecord[] | null): AttachmentFile[] {
  return (files ?? []).map(findFile).filter(({ type }) => type);
}

/** One stored file as an attachment; of one that can't be shown, the id alone. */
export function findFile({ fileId, format, size }: FileRecord): AttachmentFile {
  const type = types[format];
  return type ? { id: fileId, type, size, url: fileUrl(fileId) } : { id: fileId };
}

/** A single picture of which only the id is known; "0" and "" are none. */
export function listSignatureFile(fileId?: string | null): AttachmentFile[] {
  return fileId && fileId !== '0' ? listFiles2([fileId]) : [];
}

/** Pictures of which only the ids are known. */
export function listFiles2(fileIds?: readonly string[] | null): AttachmentFile[] {
  return (fileIds ?? []).map((id) => ({ id, type: 'image/', url: fileUrl(id) }));
}
