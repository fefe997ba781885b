import type { Page } from '@playwright/test';
import { hour } from '../gateway/world/days.ts';
import { nameOf, operation, type OperationKey } from '../gateway/world/work-operations.ts';
import { works, type Work } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { choose, chooseNow, drawSignature, expect, tap } from './app.ts';
import { testLostAnswers, type Kind } from './lost-answers.ts';

const { TO_SIGN, TO_SERVICE, IN_SERVICE, TO_EVALUATE, CLOSED } = WorkStatus;
const [user, customer] = ['李伟', '周敏'];

/** An order that the user serves; the bank 2 asks for nothing. */
function workOf(wanted: Partial<Work>): Work {
  const all = Object.entries({ engineer: '1001', serviceCorp: '3', ...wanted });
  const work = works.find((one) => all.every(([name, value]) => one[name as keyof Work] === value));
  if (!work) throw new Error('no such order');
  return work;
}

/** A step in the history of an order, which a colleague can take as well. */
function step(work: Work, key: OperationKey, userName = user) {
  const taken = `${userName} ${nameOf(key)}`;
  return {
    times: () =>
      work.workOperateList?.filter(({ summary }) => summary.startsWith(taken)).length ?? 0,
    meanwhile: () => work.workOperateList?.unshift(operation(key, Date.now(), '王芳')),
  };
}

/** Something else that the user himself does with the order. */
function another({ workOperateList }: Work, userName = user) {
  return () => workOperateList?.unshift(operation('book', Date.now(), userName));
}

/** Opens the form of a step, where the phone brings it back. */
function open(page: Page, form: string, { workId }: Work) {
  return page.goto(`/wendro/${form}?workId=${workId}`);
}

/** Opens a dialog of the order's page. */
async function openDialog(page: Page, work: Work, option: string): Promise<void> {
  await open(page, 'work-detail', work);
  await tap(page, '更多操作');
  await tap(page, option);
}

const found = '**/work-request/detail/*';
/** The page shows the order again, and the dialog with the next tap. */
const dialog = { user, found, button: '确定', isForgotten: true } satisfies Partial<Kind>;

testLostAnswers({
  'a new order': {
    user: customer,
    fill: async (page) => {
      await page.goto('/wendro/demander-add');
      await choose(page, '工单类型', 'ATM维修');
      await page.getByText('设备类型', { exact: true }).click();
      await page.getByText('存取款一体机').click();
      await page.getByRole('textbox', { name: '服务请求' }).click();
      await page.getByText('卡钞', { exact: true }).click();
      await tap(page, '保存');
      await page.getByLabel('出厂序列号').fill('HX6820A2410017');
      await page.getByLabel('出厂序列号').blur();
      await expect(page.getByLabel('联系人')).toHaveValue(customer);
      const { length } = works;
      const like = works.find(({ deviceBranch }) => deviceBranch === '401');
      const add = (workId: string, creator: string, serial?: string) =>
        works.push({ ...works[0], ...like, serial, workId, creator, serviceRequest: '' });
      return {
        times: () => works.length - length,
        before: () => add('1', '1005'),
        meanwhile: () => {
          add('2', '1006');
          // The customer's own order for the machine beside this one, with the same trouble.
          add('3', '1005', 'HX6820A2410021');
        },
      };
    },
    sent: '**/work-request/add',
    found: '**/work-request/query',
    text: '详细地址',
    says: '工单提交成功～',
  },
  'a departure': {
    user,
    fill: async (page) => {
      const work = workOf({ workStatus: TO_SIGN, demanderCorp: '2', goTime: undefined });
      await open(page, 'set-out/to-set-out', work);
      await page.getByLabel('单程公里数').fill('12');
      return step(work, 'setOut');
    },
    record: '**/work-request/detail/*',
    sent: '**/engineer/go',
    found,
    text: '单程公里数',
    correct: (page) => page.getByLabel('单程公里数').fill('7'),
    says: '提交成功，请尽快到达现场签到！',
  },
  'an arrival': {
    user,
    fill: async (page) => {
      const work = workOf({ workStatus: TO_SIGN, demanderCorp: '2' });
      work.goTime = Date.now() - hour;
      // The order came back to him after an earlier visit.
      const [signTime, signerName] = [work.createTime, user];
      work.workSignList = [{ signId: 1, operator: '1001', signerName, signTime, lon: '', lat: '' }];
      await open(page, 'sign/to-sign', work);
      await choose(page, '交通工具', '出租车');
      await page.getByLabel('交通说明').fill('从地铁口打车');
      return { ...step(work, 'sign'), meanwhile: another(work) };
    },
    record: '**/work-request/detail/*',
    sent: '**/engineer/sign',
    found,
    text: '交通说明',
    // Whether it may go out without its place.
    asks: true,
    says: '签到成功～',
  },
  'a finish on site': {
    user,
    fill: async (page) => {
      const work = workOf({ workStatus: IN_SERVICE, demanderCorp: '2', serviceMode: 1 });
      await open(page, 'finish/to-locale-finish', work);
      await chooseNow(page, '服务开始时间');
      await page.clock.setSystemTime(Date.now() + hour);
      await chooseNow(page, '服务完成时间');
      await choose(page, '是否解决', '是');
      await page.getByLabel('服务情况').fill('更换读卡模块');
      await choose(page, '客户满意度', '非常满意');
      await choose(page, '处理结果', '已修复');
      await page.getByText('客户签名', { exact: true }).click();
      await drawSignature(page);
      return step(work, 'finish');
    },
    sent: '**/locale/finish',
    found,
    text: '服务情况',
    // Whether the photos come later.
    asks: true,
    says: '恭喜您，完成工单～',
  },
  'a remote finish': {
    user,
    fill: async (page) => {
      const work = workOf({ workStatus: TO_SERVICE, serviceMode: 2 });
      await open(page, 'finish/to-remote-finish', work);
      await choose(page, '远程处理方式', '电话指导');
      await tap(page, '确定');
      await page.getByLabel('服务情况').fill('指导客户重启');
      return step(work, 'remoteFinish');
    },
    sent: '**/remote/finish',
    found,
    text: '服务情况',
    says: '恭喜您，完成工单～',
  },
  'a mended finish': {
    user,
    fill: async (page) => {
      const work = workOf({ workStatus: CLOSED, finishCheckStatus: 3, serviceMode: 1 });
      await open(page, 'finish/edit-locale-finish', work);
      await page.getByLabel('服务情况').fill('已补充说明');
      return { ...step(work, 'editFinish'), meanwhile: another(work) };
    },
    record: '**/work-request/detail/*',
    sent: '**/update/locale/finish',
    found,
    text: '服务情况',
    says: '编辑成功！',
  },
  fees: {
    user,
    fill: async (page) => {
      const work = workOf({ workFeeStatus: 1 });
      work.workFeeDetailDtoList = [{ implementName: '加急费', amount: 12, feeType: 2 }];
      await open(page, 'finish/edit-work-fee', work);
      await page.getByLabel('加急费', { exact: true }).fill('0');
      await choose(page, '费用录入完成', '否');
      return { ...step(work, 'enterFees'), meanwhile: another(work) };
    },
    sent: '**/update/work-fee',
    found,
    text: '其他费用说明',
    says: '修改成功！',
  },
  'an evaluation': {
    user: customer,
    fill: async (page) => {
      const work = workOf({ workStatus: TO_EVALUATE, creator: '1005' });
      await page.goto(`/wendro/evaluate/make-evaluate?workId=${work.workId}&serviceCorp=3`);
      await page.getByLabel('评价', { exact: true }).fill('很及时');
      return { ...step(work, 'evaluate', customer), meanwhile: another(work, customer) };
    },
    sent: '**/work-evaluate/add',
    found,
    text: '评价',
    says: '感谢您的评价',
  },
  'a step back': {
    ...dialog,
    fill: async (page) => {
      const work = workOf({ workStatus: TO_SIGN, demanderCorp: '1' });
      await openDialog(page, work, '退回派工');
      await page.getByText('其他', { exact: true }).click();
      await page.getByLabel('原因详述').fill('钥匙不在网点');
      return { ...step(work, 'returnAssignment'), meanwhile: another(work) };
    },
    sent: '**/assign/return',
    text: '原因详述',
    says: '退回派工成功',
  },
  'a delay': {
    ...dialog,
    fill: async (page) => {
      const work = workOf({ workStatus: IN_SERVICE });
      // The picker offers the phone's time.
      await page.clock.setSystemTime(Date.now() + hour);
      await openDialog(page, work, '工单延期');
      await page.getByLabel('延期原因').fill('备件未到');
      await chooseNow(page, '请选择延期时间');
      return step(work, 'delay');
    },
    sent: '**/work-delay/delay',
    text: '延期原因',
    says: '工单延期成功',
  },
});
