import { TestBed } from '@angular/core/testing';
import { FileService, KlFileService } from './file.service';
import { MessageService } from './message.service';
import { Server } from './server';

/** The services, and what they tell the user while the server answers so. */
function answering(reply: unknown) {
  const told: string[] = [];
  const call = vi.fn(async () => reply);
  const presentAlert = async (text: string) => void told.push(text);
  const messages = { loadingWhile: (work: unknown) => work, presentAlert };
  TestBed.configureTestingModule({
    providers: [
      { provide: Server, useValue: { post: call, postForm: call, postParts: call } },
      { provide: MessageService, useValue: messages },
    ],
  });
  return { files: TestBed.inject(FileService), kl: TestBed.inject(KlFileService), told, call };
}

it('an upload without a file id has failed, whatever the reply says', async () => {
  const { files, kl, told } = answering({ code: 0, msg: 'OK', data: null });
  expect(await files.uploadBase64('data:')).toBeUndefined();
  expect(await kl.uploadBase64('/api/photo', 'data:', '{}')).toBeUndefined();
  expect(told).toEqual(['上传失败，请稍后重试', '上传失败，业务错误，请稍后重试']);
});

it.each([
  ['photo.jpg', 'photo_80x80.jpg'],
  ['photo_80x80.jpg', 'photo.jpg'],
])('a picture is told from its thumbnail when %s comes first', async (...names) => {
  const stored = names.map((fileName) => ({ fileId: `id of ${fileName}`, fileName }));
  const { files } = answering({ code: 0, msg: 'OK', data: stored });
  expect(await files.uploadBase64('data:')).toBe('id of photo.jpg');
  const face = { faceImg: 'id of photo_80x80.jpg', faceImgBig: 'id of photo.jpg' };
  expect(await files.uploadFace('data:')).toEqual(face);
});

it("the maker's module sends nothing while its screen names no path", async () => {
  const { kl, told, call } = answering({ code: 0, msg: 'OK', data: { fileId: '1' } });
  await kl.upload(new File([], 'a.jpg'), '{}', '');
  await kl.uploadBase64('', 'data:', '{}');
  await kl.delete('', '1');
  await kl.download('', '1');
  expect(call).not.toHaveBeenCalled();
  expect(told).toEqual([
    '上传失败，没有配置上传路径，请稍后重试',
    '上传失败，没有配置上传路径，请稍后重试',
    '删除失败，没有配置删除路径，请稍后重试',
    '下载失败，没有配置下载路径，请稍后重试',
  ]);
});
