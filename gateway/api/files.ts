import { isUsed } from '../records.ts';
import { get, post, publicGet, refuse, type Session } from '../router.ts';
import { deletePicture, files, showPicture, storePicture } from '../world/files.ts';

post<{ file: File }>('/api/file/uploadFile', ({ session, body }) =>
  storePicture(session, body.file),
);

post<{ text: string }>('/api/file/uploadFaceImgBase64', ({ session, body }) =>
  withThumbnail(session, body.text, 80, 80),
);

post<{ imgBase64: string; thumbWidth: string; thumbHeight: string }>(
  '/api/file/uploadImgBase64',
  ({ session, body }) =>
    withThumbnail(session, body.imgBase64, Number(body.thumbWidth), Number(body.thumbHeight)),
);

/** For the controls' demo page; the screens that use these controls have addresses of their own. */
post<{ file: File; base64Img: string }>('/api/file/demo/upload', ({ session, body }) =>
  storePicture(session, body.file ?? body.base64Img),
);

/** Only as long as nothing that was sent shows it. */
post<{ fileId: string }>('/api/file/delFile', ({ session, body: { fileId = '' } }) => {
  if (fileId && isUsed(fileId, files)) refuse('该文件已被使用，不能删除！');
  deletePicture(session, fileId);
});

publicGet('/api/file/showFile', ({ query }) => showPicture(query['fileId']));

get('/api/file/downloadFile', ({ query }) => showPicture(query['fileId']));

/** Nothing here can draw, so the thumbnail is the whole picture once more. */
async function withThumbnail(session: Session, picture = '', width: number, height: number) {
  return [
    await storePicture(session, picture),
    await storePicture(session, picture, `photo_${width}x${height}.jpg`),
  ];
}
