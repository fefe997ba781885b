import { HttpClient, HttpContext } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { saveFile } from '../../platform/files';
import { shrinkPhoto } from '../../platform/pictures';
import { MessageService } from '../pages/message.service';
import { CallFailure, PROGRESS, type Progress } from '../server/call';
import { multipart, Server } from '../server/server';
import type { ServerReply } from '../server/server-reply';
import type { StoredFile } from './file';
import { UploadQueue } from './upload-queue';

/** For an upload during which the user goes on with his form. */
export interface Background {
  progress: Progress;
  /** The app tries again by itself: the user isn't told when it gets lost. */
  isQuiet?: boolean;
}

/** Null: the server won't have the file. Undefined: it got lost on the way, and may be sent again. */
type Uploaded<Result> = Promise<Result | null | undefined>;

/**
 * Looks, before each try, whether an earlier one has arrived: gives what its answer would have held, null
 * when none has arrived, undefined when that can't be told.
 */
type Found<Data> = () => Promise<Data | null | undefined>;

type Parts = Record<string, string | Blob>;

/** What is told when a call has failed, and when its answer names no file. */
interface Texts {
  failed: string;
  empty?: string;
}

/** Uploads and downloads. Each resolves, also when it has failed: then the user has been told. */
class FileCalls {
  protected readonly server = inject(Server);
  private readonly http = inject(HttpClient);
  private readonly messages = inject(MessageService);
  private readonly queue = inject(UploadQueue);
  private readonly router = inject(Router);
  private tellings = 0;

  /** Posts a text as it is, fields as multipart; `pick` takes the result from the answer. */
  protected async send<Data, Result>(
    path: string,
    body: string | Parts | Promise<Parts>,
    pick: (data: Data) => Result | undefined,
    { failed, empty = failed }: Texts,
    background?: Background,
    found?: Found<Data>,
  ): Uploaded<Result> {
    const { tellings } = this;
    const page = this.router.url;
    const tell = (text: string) => {
      // One message is enough for all uploads on their way, and none is needed once the user has left.
      if (tellings === this.tellings && page === this.router.url) void this.tell(text);
    };
    const context = new HttpContext();
    if (background) context.set(PROGRESS, background.progress);
    const post = async () => {
      const data = await found?.();
      if (data) return { data };
      if (found && data === undefined) throw new CallFailure('lost');
      const content = typeof body === 'string' ? body : multipart(await body);
      return firstValueFrom(this.http.post<ServerReply<Data | null>>(path, content, { context }));
    };
    try {
      const { data } = await (background
        ? this.queue.add(post)
        : this.messages.loadingWhile(this.queue.insist(post)));
      const result = data ? pick(data) : undefined;
      if (!result) tell(empty);
      return result ?? null;
    } catch (failure) {
      const { reason, isTold } = failure as CallFailure;
      const isRefused = reason === 'refused';
      if (!isTold && (isRefused || !background?.isQuiet)) tell(failed);
      return isRefused ? null : undefined;
    }
  }

  protected async tell(text: string): Promise<null> {
    this.tellings++;
    void this.messages.presentAlert(text);
    return null;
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

function idOf({ fileId }: StoredFile): string {
  return fileId;
}

const general = { failed: '上传失败，请稍后重试' };
const faceImage = '/api/file/uploadFaceImgBase64';

/** Files on the server, for all screens but those of the maker's module. */
@Service()
export class FileService extends FileCalls {
  /** Resolves with the new file id. */
  upload(file: File, background?: Background) {
    const parts = shrinkPhoto(file).then((photo) => ({ file: photo }));
    return this.send('/api/file/uploadFile', parts, idOf, general, background);
  }

  /** Resolves with the new file id. */
  uploadBase64(dataUrl: string, background?: Background) {
    const pick = (files: StoredFile[]) => withThumbnail(files).picture?.fileId;
    return this.send(faceImage, dataUrl, pick, general, background);
  }

  /** A portrait; resolves with the ids of both files that the server makes of it. */
  uploadFace(dataUrl: string) {
    const pick = (files: StoredFile[]) => {
      const { picture, thumbnail } = withThumbnail(files);
      return picture && thumbnail
        ? { faceImg: thumbnail.fileId, faceImgBig: picture.fileId }
        : undefined;
    };
    return this.send(faceImage, dataUrl, pick, general);
  }

  /** Resolves with the picture and, when the server made one, its thumbnail. */
  uploadImgBase64(imgBase64: string, thumbWidth: number, thumbHeight: number) {
    const parts = { imgBase64, thumbWidth: `${thumbWidth}`, thumbHeight: `${thumbHeight}` };
    const pick = (pictures: StoredFile[]) => pictures;
    return this.send('/api/file/uploadImgBase64', parts, pick, general);
  }

  delete(fileId: string) {
    return this.server.postForm('/api/file/delFile', { fileId });
  }

  download(fileId: string) {
    return this.save(`/api/file/downloadFile?fileId=${encodeURIComponent(fileId)}`);
  }
}

const noUploadPath = '上传失败，没有配置上传路径，请稍后重试';
const failed = '上传失败，服务器错误，请稍后重试';

/** Files of the maker's module: the screen names the path, and sends its own data beside the file. */
@Service()
export class KlFileService extends FileCalls {
  async upload(file: File, jsonData: string, path: string, background?: Background) {
    if (!path) return this.tell(noUploadPath);
    const parts = shrinkPhoto(file).then((photo) => ({ file: photo, jsonData }));
    const texts = { failed, empty: '上传失败，网络错误，请稍后重试' };
    return this.send(path, parts, idOf, texts, background);
  }

  async uploadBase64(
    path: string,
    base64Img: string,
    jsonData: string,
    background?: Background,
    found?: Found<StoredFile>,
  ) {
    if (!path) return this.tell(noUploadPath);
    const texts = { failed, empty: '上传失败，业务错误，请稍后重试' };
    return this.send(path, { base64Img, jsonData }, idOf, texts, background, found);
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
