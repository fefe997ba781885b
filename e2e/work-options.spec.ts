import type { Page } from '@playwright/test';
import { signIn } from '../gateway/session.ts';
import { chatMessages } from '../gateway/world/chat.ts';
import { hour, timeOf } from '../gateway/world/days.ts';
import { pictures } from '../gateway/world/files.ts';
import { users } from '../gateway/world/users.ts';
import { works } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { chooseNow, expect, loseAnswer, tap, test } from './app.ts';

const { TO_CLAIM, TO_SIGN, TO_ASSIGN, IN_SERVICE, CLOSED } = WorkStatus;

/** Seeded orders of 李伟 and his company. */
function ordersIn(workStatus: number) {
  return works.filter(
    (work) =>
      work.workStatus === workStatus && work.serviceCorp === '3' && work.engineer === '1001',
  );
}

function openTab(page: Page, name: string) {
  return page.locator('ion-segment-button', { hasText: name }).click();
}

test('an order is sent back for a reason', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const [work] = ordersIn(TO_SIGN);
  // Before the order is there, a tap on its menu would get lost.
  await page.route('**/work-request/detail/**', async (route) => {
    await expect(page.getByRole('button', { name: '更多操作' })).toBeDisabled();
    await route.fallback();
  });
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  await tap(page, '更多操作');
  await page.unroute('**/work-request/detail/**');
  await page.route('**/service-reason/list/*', (route) => route.abort(), { times: 1 });
  await tap(page, '退回派工');
  const dialog = page.locator('app-wendro-work-reason');
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible();
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(dialog.getByRole('radio')).toHaveCount(4);
  await tap(page, '确定');
  await expect(page.getByText('未选择任何项！')).toBeVisible();
  await dialog.getByText('其他').click();
  await tap(page, '确定');
  await expect(page.getByText('选择"其他"，必须填写原因详述！')).toBeVisible();

  await dialog.getByRole('textbox').fill('钥匙不在网点');
  await page.mouse.click(195, 20);
  await dialog.getByText('客户要求改期').click();
  await tap(page, '确定');
  await expect(page.getByText('退回派工成功')).toBeVisible();
  await expect(page.locator('app-work-detail .state')).toHaveText('待派单');
  await expect(page.locator('.shade')).toHaveCount(0);
  await openTab(page, '过程');
  await expect(page.locator('.timeline li').first()).toContainText('客户要求改期，钥匙不在网点');
  expect(work).toMatchObject({ workStatus: TO_ASSIGN, engineer: undefined });
});

test('only the assignment that the user has seen is recalled', async ({ page, signInAs }) => {
  await signInAs('王芳');
  const [work] = works.filter((one) => one.workStatus === TO_CLAIM && one.serviceCorp === '3');
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  await tap(page, '更多操作');
  await tap(page, '撤回派工');
  const dialog = page.locator('app-wendro-work-reason');
  await dialog.getByText('派单错误').click();
  const others = [{ userId: '1009' }];
  work.assignEngineerList = others;
  await tap(page, '确定');
  await expect(page.getByText('工单已有变化，请核对后重试！')).toBeVisible();
  await expect(dialog).toHaveCount(0);
  expect(work).toMatchObject({ workStatus: TO_CLAIM, assignEngineerList: others });
});

test('an order in service is put off to a time that is later by the server’s clock', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const [work] = ordersIn(IN_SERVICE);
  await page.goto(`/wendro/work-detail?workId=${work.workId}`);
  const dialog = page.locator('app-delay-reason');
  /** Takes the time that the picker offers, which is the phone's. */
  const putOff = async (phoneTime: number) => {
    await page.clock.setFixedTime(phoneTime);
    await tap(page, '更多操作');
    await tap(page, '工单延期');
    await dialog.getByRole('textbox').fill('备件未到');
    await tap(page, '确定');
    await expect(page.getByText('延期日期或延期原因必须填写！')).toBeVisible();
    await chooseNow(page, '请选择延期时间');
    await tap(page, '确定');
  };

  await putOff(Date.now() - hour);
  await expect(page.getByText('延期时间选择错误！')).toBeVisible();
  await tap(page, '取消');
  await expect(page.locator('.shade')).toHaveCount(0);
  const time = Date.now() + hour;
  await putOff(time);
  await expect(page.getByText('工单延期成功')).toBeVisible();
  expect(work.workOperateList?.[0].summary).toContain(`延期至 ${timeOf(time)}`);
});

test('a message is sent once, and stays in the input until it has been', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  const [{ workId }] = ordersIn(IN_SERVICE);
  await page.goto(`/wendro/work-detail?workId=${workId}&type=toChat`);
  const rows = page.locator('app-chat-message');
  await expect(rows).toHaveCount(20);
  await expect(rows.last()).toBeInViewport();

  const input = page.locator('app-chat').getByRole('textbox');
  await input.fill('已经修好了\n请测试');
  await page.route('**/work-chat/send', (route) => route.abort(), { times: 1 });
  await tap(page, '发送');
  await expect(page.getByText('发送失败，请重试')).toBeVisible();
  await openTab(page, '属性');
  await openTab(page, '沟通');
  await expect(input).toHaveValue('已经修好了\n请测试');

  // What is typed while a message is on its way is for the next one.
  await loseAnswer(page, '**/work-chat/send');
  await page.route('**/work-chat/send', async (route) => {
    await input.fill('还有照片');
    await route.fallback();
  });
  await page.getByRole('button', { name: '发送', exact: true }).dblclick();
  await expect(rows).toHaveCount(21);
  await expect(rows.last()).toContainText('已经修好了');
  await expect(rows.last()).toBeInViewport();
  await expect(input).toHaveValue('还有照片');
  expect(chatMessages.filter(({ content }) => content.startsWith('已经修好了'))).toHaveLength(1);
  await page.unroute('**/work-chat/send');

  const chooser = page.waitForEvent('filechooser');
  await tap(page, '图片');
  await (await chooser).setFiles('gateway/world/pictures/part.jpg');
  await expect(rows.last().locator('.picture')).toBeVisible();
  await expect(rows.last()).toContainText('还有照片');
  await expect(input).toHaveValue('');

  await tap(page, '查看更多');
  await expect(rows).toHaveCount(26);
  await expect(page.getByRole('button', { name: '查看更多' })).toHaveCount(0);

  // The notice of a new message leads back to the open page.
  await input.fill('稍等');
  await openTab(page, '属性');
  const last = chatMessages.filter((one) => one.workId === workId).slice(-1)[0];
  chatMessages.push({ ...last, id: 'new', content: '谢谢', msgOrder: last.msgOrder + 1 });
  await page.evaluate(() => {
    history.pushState({}, '', `${location.href}&notice=1`);
    dispatchEvent(new PopStateEvent('popstate'));
  });
  await expect(rows.last()).toContainText('谢谢');
  await expect(rows.last()).toBeInViewport();
  await expect(input).toHaveValue('稍等');

  // A picture that is chosen meanwhile doesn't take along a text on its way.
  await page.route(
    '**/work-chat/send',
    async (route) => {
      const uploaded = page.waitForResponse('**/api/file/uploadImgBase64');
      const choosing = page.waitForEvent('filechooser');
      await tap(page, '图片');
      await (await choosing).setFiles('gateway/world/pictures/part.jpg');
      await uploaded;
      await route.continue();
    },
    { times: 1 },
  );
  await tap(page, '发送');
  await expect(rows).toHaveCount(29);
  await expect(rows.last().locator('.picture')).toBeVisible();
  await expect(rows.last()).not.toContainText('稍等');
});

test('a message like the last one is not taken for it', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const [{ workId }] = ordersIn(IN_SERVICE);
  await page.goto(`/wendro/work-detail?workId=${workId}&type=toChat`);
  await expect(page.locator('app-chat-message')).toHaveCount(20);
  const input = page.locator('app-chat').getByRole('textbox');
  const send = async (loses: string) => {
    await page.route(loses, (route) => route.abort(), { times: 1 });
    await input.fill('好的');
    await tap(page, '发送');
  };
  await send('**/work-chat/query');
  await expect(page.getByText('消息已发送，请刷新查看')).toBeVisible();
  await expect(input).toHaveValue('');
  await send('**/work-chat/send');
  await expect(page.getByText('发送失败，请重试')).toBeVisible();
  await expect(input).toHaveValue('好的');
  expect(chatMessages.filter(({ content }) => content === '好的')).toHaveLength(1);
});

test('a drawing stands for a picture that got lost, until there is a network', async ({
  page,
  signInAs,
}) => {
  await signInAs('李伟');
  await page.route('**/showFile?*', (route) => route.abort());
  await page.goto(`/wendro/work-detail?workId=${ordersIn(IN_SERVICE)[0].workId}&type=toChat`);
  const picture = page.getByRole('img', { name: '图片' }).last();
  await expect(picture).toHaveAttribute('src', /fail\.svg/);
  await page.unroute('**/showFile?*');
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(picture).toHaveAttribute('src', /showFile/);
  await expect(picture).not.toHaveJSProperty('naturalWidth', 0);
});

test('only a fresh message of one’s own can be recalled', async ({ page, signInAs }) => {
  await signInAs('李伟');
  const [{ workId }] = ordersIn(IN_SERVICE);
  const talk = chatMessages.filter((one) => one.workId === workId);
  const [fresh, later] = talk.filter(({ userId }) => userId === '1001').slice(-2);
  const foreign = talk.slice(-1)[0];
  for (const message of [fresh, later, foreign]) message.createTime = Date.now();
  await page.clock.install();
  await page.goto(`/wendro/work-detail?workId=${workId}&type=toChat`);
  const recall = page.getByRole('button', { name: '撤回' });
  const press = async (text: string) => {
    await page.locator('app-chat-message', { hasText: text }).locator('p').hover();
    await page.mouse.down();
    await page.clock.runFor(600);
    await page.mouse.up();
  };

  await press(foreign.content);
  await expect(recall).toHaveCount(0);
  await press(fresh.content);
  await recall.click();
  await expect(page.getByText(fresh.content)).toHaveCount(0);
  expect(chatMessages).not.toContain(fresh);

  await press(later.content);
  await expect(recall).toBeVisible();
  await page.clock.runFor(120_000);
  await recall.click();
  await expect(page.getByText('该消息已经超过两分钟,无法撤回')).toBeVisible();
  expect(chatMessages).toContain(later);
});

test('the chat belongs to those who take part in the order', async ({
  gateway,
  request,
  signInAs,
}) => {
  await signInAs('李伟');
  const work = works.find((one) => one.workStatus === IN_SERVICE && one.demanderCorp === '1');
  const workId = work?.workId;
  const as = (userName: string, corpId: string) => {
    const [user] = users.filter((one) => one.userName === userName);
    const headers = {
      Authorization: `Bearer ${signIn(user).access_token}`,
      'Common-Params': JSON.stringify({ corpId }),
    };
    return async (path: string, data: object) => {
      const url = `${gateway.url}/api/wendro/work-chat/${path}`;
      return (await (await request.post(url, { headers, data })).json()).code;
    };
  };
  const customer = as('周敏', '1');
  const stranger = as('徐丽', '2');
  const text = { workId, userId: '1001', content: '你好', msgType: '1' };

  expect(await customer('send', text)).toBe(0);
  const sent = chatMessages.slice(-1)[0];
  expect(sent).toMatchObject({ userId: '1005', corpId: '1' });
  expect(await customer('send', { ...text, msgType: '2', fileId: pictures.face })).toBe(1);
  for (const [path, body] of [
    ['query', { workId, queryType: 0 }],
    ['send', text],
    ['recall', { id: sent.id }],
  ] as const) {
    expect(await stranger(path, body)).toBe(1);
  }
  expect(await as('陈建国', '3')('recall', { id: sent.id })).toBe(1);
  sent.createTime -= 120_000;
  expect(await customer('recall', { id: sent.id })).toBe(1);
  expect(chatMessages).toContain(sent);
});

test('what happened, the help and the fees of an order can be read', async ({ page, signInAs }) => {
  await signInAs('王芳');
  const [helped] = works.filter((work) => work.workSupportList && work.serviceCorp === '3');
  const [sign] = helped.workSignList ?? [];
  helped.workSignList = [sign, { ...sign, signId: 1, lat: '' }];
  const arrival = { operateType: 150, operateTypeName: '签到', summary: '', operateTime: 1 };
  helped.workOperateList = [
    { ...arrival, referId: 1 },
    { ...arrival, referId: sign.signId },
    { ...arrival, referId: sign.signId, operateType: 140 },
  ];
  await page.goto(`/wendro/work-detail?workId=${helped.workId}`);
  await openTab(page, '过程');
  await expect(page.locator('.timeline li')).toHaveText([/^签到/, /查看地图>$/, /^签到/]);
  await page.getByText('查看地图>').click();
  await expect(page.getByText('签到位置')).toBeVisible();
  await tap(page, '关闭');
  await openTab(page, '支持');
  const support = page.locator('app-support-tab');
  await expect(support).toContainText('请先测量主板 5V 供电');
  await expect(support).toContainText('跟进记录');

  const [closed] = ordersIn(CLOSED).filter(
    ({ workFeeDto, workType }) => workFeeDto && workType === '101',
  );
  await page.goto(`/wendro/work-detail?workId=${closed.workId}`);
  const fees = page.locator('.facts > div', { hasText: '工单费用' }).getByText('[查看]');
  await expect(fees).toBeVisible();
  await page.route('**/work-request/detail/*', (route) => route.abort(), { times: 1 });
  await fees.click();
  await tap(page, '重新加载');
  await expect(page.locator('app-wendro-work-fee-detail dt')).toHaveText([
    '上门服务费',
    '上门服务费备注',
    '其他费用',
    '其他费用说明',
    '备件费用',
  ]);
});
