import { works } from '../gateway/world/works.ts';
import { AuditResult, WorkStatus } from '../src/app/core/orders/work-order.ts';
import { expect, tap, test } from './app.ts';
import { layLine, settled } from './checks/line.ts';

const photo = {
  name: '机房.jpg',
  mimeType: 'image/jpeg',
  buffer: Buffer.from('\xff\xd8\xff\xe0', 'latin1'),
};

test.beforeEach(({ signInAs }) => signInAs('李伟'));

test('a toast over the title bar swallows no tap', async ({ page }) => {
  await page.goto('/dev/attachments');
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('报修附件').click();
  await (await chooser).setFiles({ ...photo, name: '说明.pdf', mimeType: 'application/pdf' });
  await expect(page.getByText('只支持图片格式')).toBeVisible();
  await tap(page.locator('app-attachments'), '返回');
  await expect(page.locator('app-attachments')).toHaveCount(0);
});

test('what fails while a submit waits can be read and closed, and the form goes on', async ({
  page,
}) => {
  const work = works.find(
    ({ engineer, signatureStatus, workStatus }) =>
      engineer === '1001' &&
      signatureStatus === AuditResult.SUPPLEMENT &&
      workStatus === WorkStatus.CLOSED,
  );
  await page.goto(`/wendro/finish/supplement-files?workId=${work?.workId}`);
  const answers: ((json: object) => Promise<void>)[] = [];
  await page.route('**/uploadFile', (route) => {
    answers.push((json) => route.fulfill({ json }));
  });
  const chooser = page.waitForEvent('filechooser');
  await page.locator('vek-file-upload ion-item').first().click();
  await (await chooser).setFiles([photo, photo]);
  await expect(page.getByRole('img', { name: '正在上传' })).toHaveCount(2);
  await tap(page, '提交');
  await expect(page.locator('ion-loading')).toBeVisible();
  await answers.pop()?.({ code: 1 });
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(page.locator('ion-loading')).toBeVisible();
  await expect.poll(() => answers.length).toBe(1);
  await answers.pop()?.({ code: 0, data: { fileId: '1' } });
  await expect(page.getByText('有附件上传失败，请重新上传或删除')).toBeVisible();
  const failed = page.locator('figure.failed');
  await tap(failed, '删除');
  await expect(failed).toHaveCount(0);
});

test('what the phone reports by itself bothers nobody when it is refused', async ({ page }) => {
  await layLine(page);
  await page.addInitScript(() => localStorage.setItem('phone', 'android'));
  const refused = ['**/position/upload', '**/signPushMsg'].map(async (report) => {
    await page.route(report, (route) => route.fulfill({ json: { code: 1, msg: '系统繁忙' } }));
    return page.waitForResponse(report);
  });
  await page.goto('/home/message');
  await Promise.all(refused);
  await settled(page);
  expect(await page.evaluate(() => window.line.told)).toEqual([]);
});
