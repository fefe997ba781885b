import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { from } from 'rxjs';
import { MessageService } from '../pages/message.service';
import { CallFailure } from '../server/call';
import { Server } from '../server/server';
import { FileService, KlFileService } from './file.service';

/** The services, and what they tell the user while the server answers so. */
function answering(answer: () => unknown) {
  const told: string[] = [];
  const post = vi.fn(() => Promise.resolve().then(answer));
  // No message is ever closed: nothing may wait for that.
  const presentAlert = (text: string) => new Promise(() => told.push(text));
  const messages = { loadingWhile: (work: unknown) => work, presentAlert };
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpClient, useValue: { post: (...call: []) => from(post(...call)) } },
      { provide: Server, useValue: {} },
      { provide: MessageService, useValue: messages },
    ],
  });
  return { files: TestBed.inject(FileService), kl: TestBed.inject(KlFileService), told, post };
}

it('an upload without a file id has failed, whatever the reply says', async () => {
  const { files, kl, told } = answering(() => ({ code: 0, msg: 'OK', data: null }));
  expect(await files.uploadBase64('data:')).toBeNull();
  expect(await kl.uploadBase64('/api/photo', 'data:', '{}')).toBeNull();
  expect(told).toEqual(['上传失败，请稍后重试', '上传失败，业务错误，请稍后重试']);
});

const lost = new CallFailure('lost');
const failed = '上传失败，请稍后重试';

it.each([
  [
    'that the server refuses in words isn’t told again',
    new CallFailure('refused', true),
    null,
    [],
    1,
  ],
  ['that is refused without a word is told once', new CallFailure('refused'), null, [failed], 1],
  ['that gets lost is tried again at once, and told in the end', lost, undefined, [failed], 3],
])('a photo %s', async (_, failure, result, tells, tries) => {
  const { files, told, post } = answering(() => Promise.reject(failure));
  // While the user waits for it, and while he goes on with his form.
  for (const background of [undefined, { progress: vi.fn() }]) {
    expect(await files.uploadBase64('data:', background)).toBe(result);
    expect([told.splice(0), post.mock.calls.splice(0).length]).toEqual([tells, tries]);
  }
});

it('photos go out one by one; on a silent line one message stands for all that wait', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const ends: ((answer: unknown) => void)[] = [];
  const { files, told } = answering(() => new Promise((resolve) => ends.push(resolve)));
  const background = { progress: vi.fn() };
  const uploads = ['1', '2', '3', '4'].map((url) => files.uploadBase64(url, background));
  const end = async (answer: unknown) => {
    await vi.waitFor(() => expect(ends.length).toBe(1));
    ends.pop()?.(answer);
  };
  await end({ code: 0, msg: 'OK', data: [{ fileId: '1' }] });
  expect(await uploads[0]).toBe('1');
  await vi.waitFor(() => expect(ends.length).toBe(1));
  vi.setSystemTime(Date.now() + 60_000);
  await end(Promise.reject(lost));
  expect(await Promise.all(uploads)).toEqual(['1', undefined, undefined, undefined]);
  expect(told).toEqual([failed]);

  const again = files.uploadBase64('2', background);
  await end({ code: 0, msg: 'OK', data: [{ fileId: '2' }] });
  expect(await again).toBe('2');
  vi.useRealTimers();
});

it.each([
  ['photo.jpg', 'photo_80x80.jpg'],
  ['photo_80x80.jpg', 'photo.jpg'],
])('a picture is told from its thumbnail when %s comes first', async (...names) => {
  const stored = names.map((fileName) => ({ fileId: `id of ${fileName}`, fileName }));
  const { files } = answering(() => ({ code: 0, msg: 'OK', data: stored }));
  expect(await files.uploadBase64('data:')).toBe('id of photo.jpg');
  const face = { faceImg: 'id of photo_80x80.jpg', faceImgBig: 'id of photo.jpg' };
  expect(await files.uploadFace('data:')).toEqual(face);
});

it("the maker's module sends nothing while its screen names no path", async () => {
  const { kl, told, post } = answering(() => ({ code: 0, msg: 'OK', data: { fileId: '1' } }));
  await kl.upload(new File([], 'a.jpg'), '{}', '');
  await kl.uploadBase64('', 'data:', '{}');
  await kl.delete('', '1');
  await kl.download('', '1');
  expect(post).not.toHaveBeenCalled();
  expect(told).toEqual([
    '上传失败，没有配置上传路径，请稍后重试',
    '上传失败，没有配置上传路径，请稍后重试',
    '删除失败，没有配置删除路径，请稍后重试',
    '下载失败，没有配置下载路径，请稍后重试',
  ]);
});
