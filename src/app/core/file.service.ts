import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { environment } from '../../environments/environment';
import { saveFile } from '../platform/files';
import { shrinkPhoto } from '../platform/pictures';
import type { Progress } from './call';
import type { StoredFile } from './file';
import { MessageService } from './message.service';
import { Server } from './server';
import type { ServerReply } from './server-reply';
import { TokenService } from './token.service';

/** Where a stored file is shown; the ids "0" and "" mean no file. */
export function fileUrl(fileId: string): string {
  return `${environment.server_url}/api/file/showFile?fileId=${encodeURIComponent(fileId)}`;
}

/** Every upload resolves, with `undefined` when it failed in any way: the user has been told by then. */
class FileCalls {
  protected readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private telling?: Promise<void>;

  /**
   * Waits for an upload and picks its result from the reply; `empty` is told when there is none.
   * Where its `progress` is shown, the screen stays open.
   */
  protected async result<Data, Result>(
    upload: Promise<ServerReply<Data | null> | undefined>,
    pick: (data: Data) => Result | undefined,
    { failed, empty = failed }: { failed: string; empty?: string },
    progress?: Progress,
  ): Promise<Result | undefined> {
    const page = this.router.url;
    const reply = await (progress ? upload : this.messages.loadingWhile(upload));
    const result = reply?.data ? pick(reply.data) : undefined;
    // Whoever has left the page no longer needs the picture.
    if (!result && page === this.router.url) await this.tell(reply ? empty : failed);
    return result;
  }

  /** Of uploads that fail together only the first is told. */
  protected async tell(text: string): Promise<undefined> {
    this.telling ??= this.messages.presentAlert(text);
    await this.telling;
    this.telling = undefined;
  }

  protected async save(path: string): Promise<void> {
    const file = await this.server.getFile(path, { busy: true });
    if (!file) return;
    const address = await saveFile('aaa.jpg', file).catch(console.warn);
    await this.messages.presentAlert(address ? '下载成功' : '下载失败');
    if (address) await this.messages.presentAlert(address);
  }
}

/** The server lists a picture and its thumbnail in any order. */
function withThumbnail([one, other]: StoredFile[]): {
  picture?: StoredFile;
  thumbnail?: StoredFile;
} {
  return one?.fileName?.endsWith('_80x80.jpg')
    ? { thumbnail: one, picture: other }
    : { picture: one, thumbnail: other };
}

const general = { failed: '上传失败，请稍后重试' };

/** Files on the server, for all screens but those of the maker's module. */
@Service()
export class FileService extends FileCalls {
  /** Resolves with the new file id. */
  upload(file: File, progress?: Progress) {
    const upload = shrinkPhoto(file).then((photo) =>
      this.server.postParts<StoredFile>('/api/file/uploadFile', { file: photo }, { progress }),
    );
    return this.result(upload, ({ fileId }) => fileId, general, progress);
  }

  /** Resolves with the new file id. */
  uploadBase64(dataUrl: string, progress?: Progress) {
    const path = '/api/file/uploadFaceImgBase64';
    const upload = this.server.post<StoredFile[]>(path, dataUrl, { progress });
    return this.result(upload, (files) => withThumbnail(files).picture?.fileId, general, progress);
  }

  /** A portrait; resolves with the ids of both files that the server makes of it. */
  async uploadFace(dataUrl: string) {
    const upload = this.server.post<StoredFile[]>('/api/file/uploadFaceImgBase64', dataUrl);
    const pick = (files: StoredFile[]) => {
      const { picture, thumbnail } = withThumbnail(files);
      return picture && thumbnail
        ? { faceImg: thumbnail.fileId, faceImgBig: picture.fileId }
        : undefined;
    };
    return this.result(upload, pick, general);
  }

  /** Resolves with the picture and, when the server made one, its thumbnail. */
  uploadImgBase64(imgBase64: string, thumbWidth: number, thumbHeight: number) {
    const upload = this.server.postParts<StoredFile[]>('/api/file/uploadImgBase64', {
      imgBase64,
      thumbWidth: `${thumbWidth}`,
      thumbHeight: `${thumbHeight}`,
    });
    return this.result(upload, (pictures) => pictures, general);
  }

  delete(fileId: string) {
    return this.server.postForm('/api/file/delFile', { fileId });
  }

  download(fileId: string) {
    return this.save(`/api/file/downloadFile?fileId=${encodeURIComponent(fileId)}`);
  }
}

const noUploadPath = '上传失败，没有配置上传路径，请稍后重试';

/** The same for the maker's module: the screen names the path, and sends its own data beside the file. */
@Service()
export class KlFileService extends FileCalls {
  private readonly tokens = inject(TokenService);
  private last: Promise<unknown> = Promise.resolve();

  async upload(file: File, jsonData: string, path: string, progress?: Progress) {
    if (!path) return this.tell(noUploadPath);
    const upload = this.inTurn(async () => {
      const photo = await shrinkPhoto(file);
      return this.server.postParts<StoredFile>(path, { file: photo, jsonData }, { progress });
    });
    const texts = {
      failed: '上传失败，服务器错误，请稍后重试',
      empty: '上传失败，网络错误，请稍后重试',
    };
    return this.result(upload, ({ fileId }) => fileId, texts, progress);
  }

  async uploadBase64(path: string, base64Img: string, jsonData: string, progress?: Progress) {
    if (!path) return this.tell(noUploadPath);
    const upload = this.inTurn(() =>
      this.server.postParts<StoredFile>(path, { base64Img, jsonData }, { progress }),
    );
    const texts = {
      failed: '上传失败，服务器错误，请稍后重试',
      empty: '上传失败，业务错误，请稍后重试',
    };
    return this.result(upload, ({ fileId }) => fileId, texts, progress);
  }

  /** Side by side, many photos would share a slow line until all of them are too late. */
  private inTurn<Reply>(send: () => Promise<Reply>): Promise<Reply | undefined> {
    const { session } = this.tokens;
    const reply = this.last.then(() => (session === this.tokens.session ? send() : undefined));
    this.last = reply.catch(() => undefined);
    return reply;
  }

  async delete(path: string, fileId: string) {
    if (!path) return this.tell('删除失败，没有配置删除路径，请稍后重试');
    return this.server.postForm(path, { fileId }, { tell: true });
  }

  /** The file id is put at the end of the path. */
  async download(path: string, fileId: string) {
    if (!path) return this.tell('下载失败，没有配置下载路径，请稍后重试');
    return this.save(path + fileId);
  }
}
