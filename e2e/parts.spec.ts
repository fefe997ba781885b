import type { Page } from '@playwright/test';
import { fileURLToPath } from 'node:url';
import { stock } from '../gateway/world/stock.ts';
import { wareReplacements } from '../gateway/world/ware-replacements.ts';
import { wares } from '../gateway/world/wares.ts';
import { works } from '../gateway/world/works.ts';
import { choose, expect, leaveApp, loseAnswer, tap, test } from './app.ts';
import { openTrial } from './trials.ts';

const photo = fileURLToPath(new URL('../gateway/world/pictures/part.jpg', import.meta.url));
/** The order of the trial page. */
const workId = '89945';
const recorded = () => wareReplacements.filter(({ wareUsed }) => wareUsed.workId === workId);

const open = (page: Page, dialog: string) => openTrial(page, 'parts', dialog);

async function attachPhoto(page: Page) {
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('回收物料照片', { exact: true }).click();
  await (await chooser).setFiles(photo);
  await expect(page.getByAltText('回收物料照片').last()).toBeVisible();
}

test.describe('parts from stock', () => {
  const [belt] = wares.filter(({ wareName }) => wareName === '取款模块传送皮带');
  /** What the order's station has of it for any order. */
  const row = () => {
    const found = stock.find((one) => one.depotId === '31' && one.wareId === belt.wareId);
    if (!found) throw new Error('no belts');
    return found;
  };

  test.beforeEach(async ({ page, signInAs }) => {
    await signInAs('李伟');
    row().balance = 3;
    await open(page, '物料更换（库房管理）');
  });

  /** Takes belts from the stock: as many as wanted, but at most those that are offered. */
  async function fit(page: Page, wanted: number, offered = 3) {
    await tap(page, '新增更换');
    await page.locator('ion-segment-button', { hasText: '库房' }).click();
    const card = page.locator('app-ware-selector ion-card', { hasText: belt.wareName });
    await expect(card).toContainText(`可用数量：${offered}`);
    await card.getByRole('spinbutton').fill(`${wanted}`);
    await card.getByRole('button', { name: '添加' }).click();
  }

  test('what is fitted leaves the stock, and comes back with the deleted record', async ({
    page,
  }) => {
    await fit(page, 2);
    // What is entered already isn't offered again.
    await fit(page, 9, 1);
    await page.getByText('添加', { exact: true }).first().click();
    await tap(page, '保存');
    await expect(page.getByText('回收物料照片不能为空')).toBeVisible();
    expect(row().balance).toBe(3);

    await attachPhoto(page);
    await tap(page, '保存');
    await expect(page.locator('app-wendro-finish-part-unmanaged')).toHaveCount(0);
    expect(row().balance).toBe(0);
    expect(recorded()).toMatchObject([
      { wareUsed: { quantity: 2, status: 1 }, wareRecycle: { quantity: 2, status: 2 } },
      { wareUsed: { quantity: 1 }, wareRecycle: null },
    ]);

    await page.getByText('更换记录', { exact: true }).click();
    await page.getByRole('button', { name: '删除' }).first().click();
    await tap(page, '确定');
    await expect(page.locator('app-ware-replace-list ion-card')).toHaveCount(1);
    expect(row().balance).toBe(2);
    await tap(page, '返回');
    await expect(page.locator('pre')).toContainText('"wareReplaceCount": 1');
  });

  test('no one fits more than there is; what was entered stays', async ({ page }) => {
    await fit(page, 3);
    row().balance = 2;
    await tap(page, '保存');
    await expect(page.getByText('库存不足，请重新选择物料！')).toBeVisible();
    await expect(page.locator('app-stock-facts')).toContainText(belt.wareName);
    expect(row().balance).toBe(2);
    expect(recorded()).toEqual([]);
  });

  test('a save is neither repeated nor taken for one like it', async ({ page }) => {
    const wareUsed = { workId, wareName: belt.wareName, quantity: 1, usedId: 'before' };
    wareReplacements.push({ ...wareReplacements[0], wareUsed, wareRecycle: null });
    await fit(page, 1);
    await page.route('**/replace/batchAdd', (route) => route.abort(), { times: 1 });
    await tap(page, '保存');
    await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
    await loseAnswer(page, '**/replace/batchAdd');
    await tap(page, '保存');
    await expect(page.locator('app-wendro-finish-part-unmanaged')).toHaveCount(0);
    expect(recorded()).toHaveLength(2);
  });
});

test('typed parts are checked by name, then by photo; the old part follows the new one', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await open(page, '物料更换');
  await tap(page, '保存');
  await expect(page.getByText('请新增更换')).toBeVisible();
  await tap(page, '新增更换');
  await page.getByText('回收记录').click();
  await expect(page.getByText('请输入使用记录的物料名称')).toBeVisible();
  const name = page.getByLabel('物料名称');
  await name.fill('传送皮带');
  await page.getByLabel('型号名称').fill('CM-200');
  await page.getByText('回收记录').click();
  await name.fill('');
  await tap(page, '保存');
  await expect(page.getByText('物料名称不能为空')).toBeVisible();

  await name.fill('取款皮带');
  await page.getByLabel('型号名称').first().fill('CM-210');
  await page.getByRole('button', { name: '增加' }).click();
  await tap(page, '保存');
  await expect(page.getByText('回收物料照片不能为空')).toBeVisible();
  await attachPhoto(page);
  await tap(page, '保存');
  await expect(page.locator('app-wendro-finish-part-unmanaged')).toHaveCount(0);
  expect(recorded()).toMatchObject([
    {
      wareUsed: { wareName: '取款皮带', modelName: 'CM-210', quantity: 2, statusName: '良品' },
      wareRecycle: { wareName: '取款皮带', modelName: 'CM-200', quantity: 2, statusName: '待修' },
    },
  ]);
});

test('parts that are entered while others are on their way are saved with those', async ({
  page,
  signInAs,
}) => {
  await page.clock.install();
  await signInAs('李伟');
  await open(page, '物料更换');
  const enter = async (sn: string) => {
    await tap(page, '新增更换');
    await page.getByLabel('物料名称').last().fill('传送皮带');
    await page.getByLabel('序列号').last().fill(sn);
  };
  /** The user does something else on a slow line. */
  const goOn = async () => {
    const loading = page.locator('ion-loading');
    await expect(loading).toBeVisible();
    await page.clock.fastForward(6000);
    await loading.click({ position: { x: 10, y: 500 } });
    await expect(loading).toHaveCount(0);
  };
  let lose = () => {};
  await page.route(
    '**/replace/batchAdd',
    async (route) => {
      await new Promise<void>((end) => (lose = end));
      await route.abort();
    },
    { times: 1 },
  );
  await enter('SN1');
  await tap(page, '保存');
  await goOn();
  await tap(page, '取消');
  await page.getByRole('button', { name: '物料更换', exact: true }).click();
  await goOn();
  await enter('SN2');
  await tap(page, '保存');
  lose();
  await expect
    .poll(async () => {
      await page.clock.fastForward(1000);
      return recorded().map(({ wareUsed }) => wareUsed.sn);
    })
    .toEqual(['SN1', 'SN2']);
});

test('what is entered outlives an app that ends while its camera is open', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await open(page, '物料更换');
  await tap(page, '新增更换');
  await page.getByLabel('物料名称').fill('传送皮带');
  await page.getByText('回收记录').click();
  await page.getByLabel('序列号').last().fill('CD2109');
  await leaveApp(page);
  await open(page, '物料更换');
  await expect(page.getByLabel('物料名称')).toHaveValue('传送皮带');
  await expect(page.getByLabel('序列号').last()).toHaveValue('CD2109');
});

test('the stock starts with what the order asked for; depot and filter narrow it', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await open(page, '物料更换（库房管理）');
  // Which stock that is, is asked until there is an answer.
  await loseAnswer(page, '**/demander/getConfigByDemander');
  await tap(page, '新增更换');
  const cards = page.locator('app-ware-selector ion-card');
  await expect(cards).toHaveCount(2);
  const { x, y } = (await cards.first().boundingBox()) ?? { x: 0, y: 0 };
  await page.mouse.move(x + 100, y + 10);
  await page.mouse.down();
  await page.mouse.move(x + 100, y + 110, { steps: 5 });
  await expect(page.getByText('下拉刷新')).toBeVisible();
  await page.mouse.up();

  await page.getByText('所在库房').click();
  await page.getByRole('searchbox').fill('宁波');
  await page.getByText('宁波备件库').click();
  await tap(page, '确定');
  await expect(page.getByText('所在库房：宁波备件库')).toBeVisible();
  await expect(cards).toHaveCount(0);
  await page.locator('ion-segment-button', { hasText: '库房' }).click();
  await expect(cards).not.toHaveCount(0);

  await tap(page, '筛选');
  const filter = page.locator('app-filter');
  // Without a ware there are no models to choose from.
  await filter.getByText('物料型号', { exact: true }).click();
  await expect(filter.locator('app-suggestions ion-item')).toHaveCount(1);
  await tap(page, '隐藏');
  await filter.getByText('物料名称', { exact: true }).click();
  await filter.getByLabel('物料名称').fill('皮带');
  await filter.getByText('取款模块传送皮带').click();
  await filter.getByText('物料型号', { exact: true }).click();
  await filter.getByText('CM-210').click();
  await tap(page, '确 定');
  await expect(cards).toHaveCount(1);
  await expect(cards).toContainText('取款模块传送皮带');
});

test('fees are corrected until they are complete', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const [work] = works.filter(
    (one) => one.engineer === '1001' && one.serviceCorp === '3' && one.workFeeStatus === 1,
  );
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  await tap(page, '编辑工单费用');
  await page.getByLabel('加急费').fill('￥１２。345 元');
  await page.getByLabel('其他费用说明').fill('');
  await tap(page, '提交');
  await expect(page.getByText('其他费用说明:为必填项')).toBeVisible();
  await page.getByLabel('其他费用说明').fill('过路费');
  await tap(page, '提交');
  await expect(page.getByText('费用录入完成:为必填项')).toBeVisible();
  expect(work.workFeeStatus).toBe(1);

  await choose(page, '费用录入完成', '是');
  await tap(page, '提交');
  await expect(page.getByText('修改成功！')).toBeVisible();
  await expect(page.locator('app-work-detail')).toBeVisible();
  await expect(page.getByRole('button', { name: '编辑工单费用' })).toHaveCount(0);
  expect(work).toMatchObject({
    workFeeStatus: 2,
    workFeeDto: { otherFee: 30, wareUseFee: 260, otherFeeNote: '过路费' },
  });
  expect(work.workFeeDetailDtoList).toContainEqual(
    expect.objectContaining({ implementName: '加急费', amount: 12.34 }),
  );
});

test('fees that the server does not offer at present stay with their order', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const [work] = works.filter(
    (one) => one.engineer === '1001' && one.serviceCorp === '3' && one.workFeeStatus === 1,
  );
  const { workFeeDetailDtoList } = work;
  await page.route('**/listByWork', (route) => route.fulfill({ status: 500 }));
  await page.goto(`/wendro/finish/edit-work-fee?workId=${work.workId}`);
  await choose(page, '费用录入完成', '是');
  await tap(page, '提交');
  await expect(page.getByText('修改成功！')).toBeVisible();
  expect(work).toMatchObject({ workFeeStatus: 2, workFeeDetailDtoList });
});

test('postage slips are checked one after the other', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const { button, field, row, result } = await open(page, '邮寄单');
  await button('＋添加').click();
  await button('保存').click();
  await expect(page.getByText('请输入 邮寄单(1) 的邮寄单号')).toBeVisible();
  await field('邮寄单号').first().fill('SF1001');
  await field('邮寄公司').first().fill('速');
  await row('圆通速递').click();
  await button('保存').click();
  await expect(page.getByText('请选择 邮寄单(2) 的快递方式')).toBeVisible();
  await page.locator('app-select-row').last().click();
  await page.getByRole('radio', { name: '托运' }).click();
  await tap(page, '确定');
  await button('保存').click();
  expect(await result()).toEqual({
    postList: [
      {
        postWay: '1',
        postCorp: '704',
        postCorpName: '圆通速递',
        postNumber: 'SF1001',
        postage: 12,
      },
      { postWay: '3', postCorpName: '', postNumber: '', postage: 0 },
    ],
  });
});
