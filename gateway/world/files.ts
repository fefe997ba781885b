import { randomBytes } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { FileFormat, type FileRecord } from '../../src/app/core/files/file.ts';
import { records } from '../records.ts';
import { refuse, type Session } from '../router.ts';

interface StoredFile {
  fileId: string;
  fileName: string;
  type: string;
  bytes: Uint8Array<ArrayBuffer>;
  /** Who may delete it; the demo pictures are nobody's. */
  userId: string;
}

/** File ids of the demo pictures, for any record to point to. */
export const pictures = {
  /** A bank machine out of service, and its opened cash module. */
  machine: '268404731659920317745081',
  module: '268404731659920317745082',
  /** A signed service report. */
  report: '268404731659920317745083',
  /** A circuit board. */
  part: '268404731659920317745084',
  /** The kilometre counter of a car. */
  kilometres: '268404731659920317745085',
  /** A phone's list of calls. */
  calls: '268404731659920317745086',
  face: '268404731659920317745087',
  signature: '268404731659920317745088',
};

/** One of them as the records of work orders hold files. */
export function photo(fileId: string): FileRecord {
  return { fileId, format: FileFormat.IMAGE, size: 84_000 };
}

export const files = records<StoredFile>(() =>
  Object.entries(pictures).map(([name, fileId]) => ({
    fileId,
    fileName: `${name}.jpg`,
    type: 'image/jpeg',
    bytes: readFileSync(new URL(`./pictures/${name}.jpg`, import.meta.url)),
    userId: '',
  })),
);

/** How the bytes of a picture begin. */
const kinds = [
  { type: 'image/jpeg', start: 'ffd8ff' },
  { type: 'image/png', start: '89504e47' },
  { type: 'image/gif', start: '47494638' },
  { type: 'image/webp', start: '52494646' },
];

/** Keeps a picture that came as a file or as a data URL; what it is, its bytes decide. */
export async function storePicture({ user }: Session, picture: File | string = '', name?: string) {
  const bytes =
    typeof picture === 'string'
      ? Buffer.from(picture.slice(picture.indexOf(',') + 1), 'base64')
      : Buffer.from(await picture.arrayBuffer());
  const start = bytes.toString('hex', 0, 4);
  const kind = kinds.find((one) => start.startsWith(one.start)) ?? refuse('只支持图片格式');
  const fileName = name ?? (typeof picture === 'string' ? 'photo.jpg' : picture.name);
  // Whoever knows the id sees the picture, so it must not be guessed.
  const fileId = BigInt(`0x${randomBytes(16).toString('hex')}`).toString();
  files.push({ fileId, fileName, type: kind.type, bytes, userId: user.userId });
  return { fileId, fileName };
}

/** The picture itself, for the addresses that an `<img>` loads. */
export function showPicture(fileId?: string): Response {
  const file = files.find((one) => one.fileId === fileId);
  if (!file) return new Response(null, { status: 404 });
  const headers = { 'Content-Type': file.type, 'X-Content-Type-Options': 'nosniff' };
  return new Response(file.bytes, { headers });
}

/** Users delete their own files alone; one that is gone already is no failure. */
export function deletePicture({ user }: Session, fileId?: string): void {
  const file = files.find((one) => one.fileId === fileId);
  if (file && file.userId !== user.userId) refuse('只能删除自己上传的文件！');
  dropPicture(fileId);
}

/** For records that say themselves who may delete from them; the demo pictures are shown elsewhere too. */
export function dropPicture(fileId?: string): void {
  const index = files.findIndex((one) => one.fileId === fileId && one.userId);
  if (index >= 0) files.splice(index, 1);
}
