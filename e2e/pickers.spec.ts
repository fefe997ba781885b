import type { Page } from '@playwright/test';
import { signIn } from '../gateway/session.ts';
import { areasNamed } from '../gateway/world/areas.ts';
import { users } from '../gateway/world/users.ts';
import { districts } from '../src/app/platform/map/town.ts';
import { expect, test } from './app.ts';

/** Opens a picker from the page that has them all. */
async function open(page: Page, name: string) {
  await page.goto('/dev/pickers');
  // Tapped twice, it opens once.
  await page.getByRole('button', { name, exact: true }).dblclick();
  const button = (text: string) => page.getByRole('button', { name: text, exact: true }).last();
  const result = page.locator('app-dev-pickers pre');
  return {
    button,
    row: (text: string) => page.locator('ion-modal ion-item', { hasText: text }),
    chips: page.locator('ion-modal ion-chip'),
    /** Confirms, and gives what the picker returned. */
    async confirm(text = '确定'): Promise<unknown> {
      await button(text).click();
      await expect(page.locator('ion-modal')).toHaveCount(0);
      return JSON.parse(await result.innerText());
    },
  };
}

test('ticked engineers stay through further pages, a branch and a search', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const { button, row, chips, confirm } = await open(page, '工程师');
  await row('张磊').hover();
  await expect(row('李伟')).toHaveCount(0);
  await page.mouse.wheel(0, 5000);
  await row('高翔').click();

  await row('服务网点').click();
  await row('杭州滨江服务站').click();
  await button('确定').click();
  await expect(row('高翔')).toHaveCount(0);
  await row('刘洋').click();
  await row('孙涛').click();
  await page.getByRole('searchbox').fill('涛');
  await expect(row('刘洋')).toHaveCount(0);

  await expect(chips).toHaveText(['陈志强', '高翔', '刘洋', '孙涛']);
  for (const name of ['陈志强', '孙涛']) await chips.filter({ hasText: name }).click();
  await expect(row('孙涛').getByRole('checkbox')).not.toBeChecked();
  expect(await confirm()).toMatchObject([{ userName: '高翔' }, { userName: '刘洋' }]);
});

test('engineers never stand below another branch', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const { button, row } = await open(page, '工程师');
  await expect(row('张磊')).toBeVisible();
  await page.route('**/work-assign/*', (route) => route.abort());
  await row('服务网点').click();
  await row('杭州滨江服务站').click();
  await button('确定').click();
  await expect(page.getByText('加载失败')).toBeVisible();
  await expect(row('张磊')).toHaveCount(0);
});

test('a depot is looked up by its present name, and stays chosen through a search', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const { row, confirm } = await open(page, '库房');
  await expect(row('')).toHaveText(['杭州城东备件库']);
  await page.getByRole('searchbox').fill('');
  await row('宁波备件库').click();
  await page.getByRole('searchbox').fill('温州');
  await expect(row('')).toHaveText(['温州备件库']);
  expect(await confirm()).toEqual({ id: '504', name: '宁波备件库' });
});

test('another province takes city and district away, whichever picker it is', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const jiangsu = { provinceCode: '32', provinceName: '江苏省' };

  const stepwise = await open(page, '地区（到城市）');
  const done = stepwise.button('完成');
  await expect(stepwise.row('杭州市').locator('ion-icon')).toBeVisible();
  await expect(done).toBeDisabled();
  await stepwise.button('浙江省').click();
  await stepwise.row('江苏省').click();
  await expect(stepwise.button('请选择城市')).toBeVisible();
  await expect(done).toBeDisabled();
  await stepwise.row('苏州市').click();
  expect(await stepwise.confirm('完成')).toEqual({
    ...jiangsu,
    cityCode: '3205',
    cityName: '苏州市',
    districtCode: '',
    districtName: '',
  });

  // The list of districts never comes, so the provinces stand below a whole address.
  await page.route('**/district/list/*', (route) => route.abort());
  const { chips, row, confirm } = await open(page, '行政区划（已选）');
  await expect(chips).toHaveText(['浙江省', '杭州市', '上城区']);
  await row('江苏省').click();
  await expect(chips).toHaveText(['江苏省']);
  expect(await confirm()).toEqual({
    areaCode: '32',
    locate: '江苏省',
    locateDetail: '江苏省',
  });
});

test('an area that could not be looked up is kept', async ({ page, signInAs }) => {
  await signInAs('李伟');
  await page.route('**/area/get', (route) => route.abort());
  const { button, row } = await open(page, '行政区划（已选）');
  await expect(row('浙江省')).toBeVisible();
  await button('确定').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.locator('app-dev-pickers pre')).toBeEmpty();
});

test('the area where the phone is can be taken, and left for its neighbour', async ({
  page,
  signInAs,
}) => {
  for (const names of districts) expect(areasNamed(names.slice(0, 3).map(String))).toHaveLength(3);

  await signInAs('李伟');
  const { button, row, chips, confirm } = await open(page, '行政区划');
  await row('广东省').click();
  await button('定位').click();
  await expect(page.getByText('定位到的位置')).toBeVisible();
  await expect(chips).toHaveText(['浙江省', '杭州市', /区$/]);
  await row('桐庐县').click();
  await expect(page.getByText('选择的位置')).toBeVisible();
  expect(await confirm()).toMatchObject({ locateDetail: '浙江省 > 杭州市 > 桐庐县' });
});

test.describe('a phone that may not be located', () => {
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 15; Pixel 9) Chrome/130.0 Mobile' });

  test('leaves the chosen area as it is', async ({ page, signInAs }) => {
    await signInAs('李伟');
    const { button, row, chips } = await open(page, '行政区划');
    await row('广东省').click();
    await button('定位').click();
    await expect(page.getByText('获取定位失败，请检查GPS是否正常开启。')).toBeVisible();
    await expect(chips).toHaveText(['广东省']);
    await expect(page.getByText('选择的位置')).toBeVisible();
  });
});

test('people and branches are for members alone', async ({ gateway, request }) => {
  const [user] = users;
  const headers = { Authorization: `Bearer ${signIn(user).access_token}` };
  const ask = (path: string, data: object) =>
    request.post(gateway.url + path, { headers, data }).then((reply) => reply.json());

  expect(await ask('/api/uas/corp-user/query', { corpId: '3' })).toMatchObject({ code: 0 });
  for (const [path, data] of [
    ['/api/uas/corp-user/query', { corpId: '1' }],
    ['/api/wendro/service-branch/query', { serviceCorp: '1' }],
  ] as const) {
    expect(await ask(path, data)).toMatchObject({ code: 1, data: null });
  }
});
