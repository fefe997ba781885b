import type { Locator, Page } from '@playwright/test';
import { signIn } from '../gateway/session.ts';
import { files, pictures } from '../gateway/world/files.ts';
import { casePhotos } from '../gateway/world/kl-case-photos.ts';
import { users } from '../gateway/world/users.ts';
import { expect, test } from './app.ts';

const samples = Object.keys(pictures).length;

test.describe('on the demo page', () => {
  test.beforeEach(async ({ page, signInAs }) => {
    await signInAs('李伟');
    await page.goto('/dev/attachments');
  });

  test('photos are shrunk, stored, shown and deleted', async ({ page }) => {
    const pdf = { name: '说明.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') };
    const photos = [await photo(page, 2400, 1800), await photo(page, 1800, 2400)];
    await choose(page, page.getByText('报修附件'), [...photos, pdf]);
    await expect(page.getByText('只支持图片格式')).toBeVisible();

    const thumbnails = page.getByRole('img', { name: '报修附件' });
    await expect(thumbnails).toHaveCount(2);
    await expect
      .poll(async () => (await sizes(thumbnails)).sort())
      .toEqual(['1440x1920', '1920x1440']);
    expect(files).toHaveLength(samples + 2);

    await thumbnails.last().click();
    await expect(page.locator('ion-modal img')).toHaveCount(2);
    await page.getByRole('button', { name: '关闭' }).click();

    await deleteMark(thumbnails.first()).click();
    await expect(thumbnails).toHaveCount(1);
    await expect.poll(() => files.length).toBe(samples + 1);
  });

  test('photos that get lost are told once, and go out when the network is back', async ({
    page,
  }) => {
    const thumbnails = page.getByRole('img', { name: '报修附件' });
    await choose(page, page.getByText('报修附件'), [await photo(page, 300, 200)]);
    await expect(thumbnails).toHaveCount(1);

    await page.route('**/uploadFile', (route) => route.abort());
    const more = [await photo(page, 200, 300), await photo(page, 200, 200)];
    await choose(page, page.getByText('报修附件'), more);
    await page.getByRole('button', { name: '确定' }).click();
    await expect(page.getByRole('img', { name: '重新上传' })).toHaveCount(2);
    await expect(page.getByText('上传失败，请稍后重试')).toHaveCount(0);
    await expect(thumbnails).toHaveCount(1);

    await page.unroute('**/uploadFile');
    await page.evaluate(() => dispatchEvent(new Event('online')));
    await expect(thumbnails).toHaveCount(3);
  });

  test('a refused photo is told in the words of the server alone, and waits for the user', async ({
    page,
  }) => {
    const refusal = { code: 1, msg: '系统繁忙', data: null };
    await page.route('**/uploadFile', (route) => route.fulfill({ json: refusal }));
    await choose(page, page.getByText('报修附件'), [await photo(page, 300, 200)]);
    await expect(page.getByText('系统繁忙')).toBeVisible();
    const again = page.getByRole('img', { name: '重新上传' });
    await expect(again).toBeVisible();
    await expect(page.locator('ion-alert')).toHaveCount(0);
    await page.unroute('**/uploadFile');
    await again.click();
    await expect(page.getByRole('img', { name: '报修附件' })).toHaveCount(1);
  });

  for (const leaves of [false, true]) {
    const name = leaves ? 'without one for whoever has left' : 'with a message';
    test(`an upload that comes to a stand ends ${name}`, async ({ page }) => {
      await page.clock.install();
      await page.route('**/uploadFile', () => {});
      const sent = page.waitForRequest('**/uploadFile');
      await choose(page, page.getByText('报修附件'), [await photo(page, 300, 200)]);
      await sent;
      if (leaves) {
        await page.evaluate(() => {
          history.pushState({}, '', '/more');
          dispatchEvent(new PopStateEvent('popstate'));
        });
        await expect(page.locator('app-more-page')).toBeVisible();
        await expect(page.locator('ion-loading')).toHaveCount(0);
      }
      await page.clock.runFor(60_000);
      await expect(page.getByText('上传失败，请稍后重试')).toHaveCount(leaves ? 0 : 1);
    });
  }

  test('a stored picture that got lost comes when the network is back', async ({ page }) => {
    const stored = page.getByRole('img', { name: '回收物料照片' });
    await page.route('**/showFile?*', (route) => route.abort());
    const lost = page.waitForEvent('requestfailed', (one) => one.url().includes('showFile'));
    await page.reload();
    await lost;
    await expect(stored).toHaveJSProperty('naturalWidth', 0);
    await page.unroute('**/showFile?*');
    await page.evaluate(() => dispatchEvent(new Event('online')));
    await expect(stored).not.toHaveJSProperty('naturalWidth', 0);
  });

  test('a stored picture leaves the form, not the server', async ({ page }) => {
    const thumbnails = page.getByRole('img', { name: '回收物料照片' });
    await deleteMark(thumbnails).click();
    await expect(thumbnails).toHaveCount(0);
    await choose(page, page.getByText('回收物料照片'), [await photo(page, 200, 300)]);
    await choose(page, page.getByText('回收物料照片'), [await photo(page, 300, 200)]);
    await expect.poll(() => sizes(thumbnails)).toEqual(['300x200']);
    expect(files.some(({ fileId }) => fileId === pictures.part)).toBe(true);
  });

  test("a photo of the maker's module stays until the server has deleted it", async ({ page }) => {
    const thumbnails = page.getByRole('img', { name: '机器照片' });
    const camera = page.getByRole('button', { name: '拍照' });
    await choose(page, camera, [await photo(page, 3000, 4000)]);
    await expect.poll(() => sizes(thumbnails)).toEqual(['1500x2000']);

    const refusal = { code: 1, msg: 'CASE已关闭', data: null };
    await page.route('**/delFile', (route) => route.fulfill({ json: refusal }));
    await deleteMark(thumbnails).click();
    await expect(page.getByText('CASE已关闭')).toBeVisible();
    await expect(thumbnails).toHaveCount(1);

    await page.unroute('**/delFile');
    await deleteMark(thumbnails).click();
    await expect(thumbnails).toHaveCount(0);
    expect(files).toHaveLength(samples);
  });

  test("photos of the maker's module go out one by one, and the screen stays open", async ({
    page,
  }) => {
    const arrives = [true, false, false, false];
    let underWay = 0;
    let most = 0;
    let start = () => {};
    const started = new Promise<void>((resolve) => (start = resolve));
    await page.route('**/demo/upload', async (route) => {
      most = Math.max(most, ++underWay);
      await started;
      underWay--;
      await ((arrives.shift() ?? true) ? route.continue() : route.abort());
    });
    const camera = page.getByRole('button', { name: '拍照' });
    for (const count of [1, 2, 3]) {
      await choose(page, camera, [await photo(page, 300, 200 + count)]);
      await expect(page.getByRole('img', { name: '正在上传' })).toHaveCount(count);
    }
    start();
    // The second is given up after three tries, until the network is better.
    await page.getByRole('button', { name: '确定' }).click();
    await page.evaluate(() => dispatchEvent(new Event('online')));
    await expect(page.getByRole('img', { name: '机器照片' })).toHaveCount(3);
    expect(most).toBe(1);
  });

  test('a signature outlives the turning of the phone', async ({ page }) => {
    await page.getByText('客户签名').click();
    const pad = page.locator('canvas');
    const drawing = () => pad.evaluate((canvas: HTMLCanvasElement) => canvas.toDataURL());
    const width = async () => (await pad.boundingBox())?.width;
    await page.setViewportSize({ width: 844, height: 390 });
    await expect.poll(width).toBeGreaterThan(390);
    const empty = await drawing();
    await draw(pad);
    const signature = await drawing();
    expect(signature).not.toBe(empty);
    await page.setViewportSize({ width: 390, height: 844 });
    await expect.poll(width).toBe(368);
    await page.getByRole('button', { name: '确定' }).click();
    await expect(page.locator('pre')).toContainText('"signatureStatus": "1"');
    await expect(page.getByRole('img', { name: '结果' })).toHaveAttribute('src', signature);
  });

  test('on a turned phone, a signature that is begun anew has all the room', async ({ page }) => {
    await page.getByText('客户签名').click();
    const pad = page.locator('canvas');
    await draw(pad);
    await page.setViewportSize({ width: 844, height: 390 });
    await page.getByRole('button', { name: '重签' }).click();
    await expect.poll(async () => (await pad.boundingBox())?.width).toBeGreaterThan(390);
  });

  test('without a signature there must be a reason', async ({ page }) => {
    await page.getByText('客户签名').click();
    await draw(page.locator('canvas'));
    await page.getByText('无签名').click();
    await page.getByRole('button', { name: '确定' }).click();
    await expect(page.getByText('请输入描述')).toBeVisible();
    await page.getByLabel('无签名').fill('客户不在现场');
    await page.getByRole('button', { name: '确定' }).click();
    const result = page.locator('pre');
    await expect(result).toContainText('"signatureStatusName": "无签名"');
    await expect(result).toContainText('"signatureDescription": "客户不在现场"');
    await expect(result).toContainText('"isDrew": false');
  });
});

test('the gateway takes pictures alone, and lets nobody delete those of others', async ({
  request,
}) => {
  const [owner, other] = users.map((user) => ({
    headers: { Authorization: `Bearer ${signIn(user).access_token}` },
  }));
  const upload = async (content: string) => {
    const file = { name: 'a.jpg', mimeType: 'image/jpeg', buffer: Buffer.from(content, 'latin1') };
    return (await request.post('/api/file/uploadFile', { ...owner, multipart: { file } })).json();
  };
  expect(await upload('<script>alert(1)</script>')).toMatchObject({ code: 1 });

  const { fileId } = (await upload('\xff\xd8\xff\xe0')).data;
  const remove = async (user: typeof owner) =>
    (await request.post('/api/file/delFile', { ...user, form: { fileId } })).json();
  const show = () => request.get(`/api/file/showFile?fileId=${fileId}`);
  expect(await remove(other)).toMatchObject({ code: 1 });
  expect((await show()).headers()).toMatchObject({
    'content-type': 'image/jpeg',
    'x-content-type-options': 'nosniff',
  });
  // Whoever has signed with a picture can't take it back.
  casePhotos.push({ fileId, workCode: 'YC1', kind: 'receipt', machine: '' });
  expect(await remove(owner)).toMatchObject({ code: 1 });
  casePhotos.pop();
  expect(await remove(owner)).toMatchObject({ code: 0 });
  expect((await show()).status()).toBe(404);
});

type Chosen = Exclude<Parameters<Locator['setInputFiles']>[0], string | readonly string[]>;

/** Taps what opens the file chooser, and chooses there. */
async function choose(page: Page, opener: Locator, chosen: Chosen): Promise<void> {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), opener.click()]);
  await chooser.setFiles(chosen);
}

async function photo(page: Page, width: number, height: number) {
  const dataUrl = await page.evaluate(
    ([width, height]) => {
      const canvas = Object.assign(document.createElement('canvas'), { width, height });
      return canvas.toDataURL('image/jpeg');
    },
    [width, height] as const,
  );
  const buffer = Buffer.from(dataUrl.split(',')[1], 'base64');
  return { name: `${width}.jpg`, mimeType: 'image/jpeg', buffer };
}

function sizes(images: Locator): Promise<string[]> {
  return images.evaluateAll((all: HTMLImageElement[]) =>
    all.map(({ naturalWidth, naturalHeight }) => `${naturalWidth}x${naturalHeight}`),
  );
}

function deleteMark(thumbnail: Locator): Locator {
  return thumbnail.locator('..').getByRole('button', { name: '删除' });
}

async function draw(pad: Locator): Promise<void> {
  await pad.hover({ position: { x: 40, y: 60 } });
  const { mouse } = pad.page();
  await mouse.down();
  for (const [x, y] of [
    [90, 120],
    [160, 50],
    [220, 130],
  ])
    await pad.hover({ position: { x, y } });
  await mouse.up();
}
