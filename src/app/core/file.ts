// Used by the gateway too: records and constants alone, no imports.

/** A picture or video on the server, as forms hold it. */
export interface AttachmentFile {
  /** The server's file id, a decimal text. */
  id: string;
  /** "image/…" or "video/…"; of stored files no more than that first half is known. */
  type?: string;
  url: string;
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
