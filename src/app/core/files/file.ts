// Used by the gateway too: records and constants alone, no imports.

/** A picture or video on the server, as forms hold it. */
export interface AttachmentFile {
  /** The server's file id, a decimal text. */
  id: string;
  /** "image/…" or "video/…"; of stored files no more than that first half is known. */
  type?: string;
  /** Where it is shown; of an upload its content. Absent for files that can't be shown. */
  url?: string;
  name?: string;
  size?: number;
}

/** What the maker's module shows is the same. */
export type ViewFile = AttachmentFile;

/** A photo of the maker's module. */
export interface CameraFile {
  fileId: string;
  url: string;
}

/** What the server says of a file that it has stored. */
export interface StoredFile {
  fileId: string;
  fileName?: string;
}

/** What a stored file holds, by the codes of the server. */
export const FileFormat = { NONE: 0, IMAGE: 1, VIDEO: 2, AUDIO: 3, TEXT: 4 } as const;

/** A stored file as the server's records hold it. */
export interface FileRecord {
  fileId: string;
  /** A `FileFormat`. */
  format: number;
  size: number;
}
