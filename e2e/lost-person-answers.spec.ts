import type { Page } from '@playwright/test';
import { smsCodes } from '../gateway/api/sms.ts';
import { address, addresses } from '../gateway/world/addresses.ts';
import { verifications } from '../gateway/world/corp-applies.ts';
import { corps, findCorp } from '../gateway/world/corps.ts';
import { users } from '../gateway/world/users.ts';
import { newWareApply, sentWares, wareApplies } from '../gateway/world/ware-applies.ts';
import { works } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { WareApplyStatus } from '../src/app/warehouse/ware-apply.ts';
import { choose, expect, pickArea, tap } from './app.ts';
import { fieldOf, testLostAnswers, type Kind } from './lost-answers.ts';

const [engineer, user] = ['1001', '李伟'];
const mobile = '13900002618';

const account = (userName: string) => users.find((one) => one.userName === userName) ?? users[0];

async function fill(page: Page, fields: Record<string, string>): Promise<void> {
  for (const [label, value] of Object.entries(fields)) {
    await fieldOf(page, label).fill(value);
  }
}

async function takePicture(page: Page, open: () => Promise<void>): Promise<void> {
  const chooser = page.waitForEvent('filechooser');
  await open();
  await (await chooser).setFiles('gateway/world/pictures/part.jpg');
}

/** Asks for a code, and enters what has come. */
async function enterCode(page: Page, to: string): Promise<void> {
  await tap(page, '获取验证码');
  await expect(page.getByText(/s后重试/)).toBeVisible();
  await fill(page, { 验证码: smsCodes.find((sent) => sent.to === to)?.code ?? '' });
}

async function chooseEntry(page: Page, label: string, option: string): Promise<void> {
  await choose(page, label, option);
  await tap(page, '确定');
}

testLostAnswers({
  'a parts request': {
    user,
    fill: async (page) => {
      const work = works.find(
        (one) =>
          one.workStatus === WorkStatus.IN_SERVICE &&
          one.engineer === engineer &&
          one.serviceCorp === '3' &&
          one.demanderCorp === '1',
      );
      if (!work) throw new Error('no order in service');
      await page.goto(`/wms/ware-apply-add?workId=${work.workId}`);
      await tap(page.locator('app-ware-row').first(), '增加');
      await fill(page, { 申请原因: '现场无备件' });
      const before = wareApplies.length;
      return {
        times: () => wareApplies.length - before,
        meanwhile: () => wareApplies.push(newWareApply('x', work, { requester: '1002' })),
      };
    },
    record: '**/addInit/*',
    sent: '**/ware-apply/add',
    found: '**/ware-apply/query',
    text: '申请原因',
    says: '物料申请成功！',
  },
  'a changed parts request': {
    user,
    fill: async (page) => {
      const refused = wareApplies.find(
        ({ requestStatus, requester }) =>
          requestStatus === WareApplyStatus.REQUEST_NOT_APPROVED && requester === engineer,
      );
      await page.goto(`/wms/ware-apply-edit?id=${refused?.id}`);
      await fill(page, { 申请原因: '现场无备件' });
      return { times: () => Number(refused?.requestNote === '现场无备件') };
    },
    record: '**/ware-apply/edit/*',
    sent: '**/ware-apply/editSubmit',
    found: '**/ware-apply/view/*',
    text: '申请原因',
    says: '物料申请修改成功等待审核！',
    // Only a refused request can be changed, and this one waits for approval again.
    isForgotten: true,
  },
  'a receipt': {
    user,
    fill: async (page) => {
      const sent = sentWares.find(
        ({ signer, applyId }) => !signer && wareApplies[Number(applyId) - 1].receiver === engineer,
      );
      if (!sent) throw new Error('nothing to sign for');
      await page.goto(`/wms/ware-apply-receive?mainId=${sent.applyId}&detailIdList=${sent.id}`);
      await choose(page, '物料状态', '良品');
      await fill(page, { 特殊情况描述: '外箱破损' });
      return {
        times: () => Number(sent.signer === engineer),
        meanwhile: () => sentWares.push({ ...sent, id: 'x', signer: engineer }),
      };
    },
    sent: '**/ware-apply/receive',
    found: '**/ware-apply/view/*',
    text: '特殊情况描述',
    says: '物料收货成功！',
  },
  'a corporation': {
    user,
    fill: async (page) => {
      await page.goto('/my/corp/registry');
      const corpName = '杭州李伟机电维修服务部';
      await fill(page, { 公司全称: corpName, 公司简称: '李伟机电', 详细地址: '新塘路 21 号' });
      await fill(page, { 联系电话: '13800000001', 主营业务: '机电设备维修' });
      await page.getByText('注册地区').click();
      await pickArea(page, '浙江省', '杭州市');
      await chooseEntry(page, '所属行业', '货币金融服务');
      await chooseEntry(page, '人员规模', '20人以下');
      const before = corps.length;
      const [own] = account(user).corps;
      return {
        times: () => corps.length - before,
        before: () => (findCorp(own.corpId).corpName = corpName),
      };
    },
    sent: '**/corp-registry/add',
    found: '**/corp-user/corp/list',
    text: '公司简称',
    says: '注册成功！',
  },
  'a change of a corporation': {
    user: '陈建国',
    fill: async (page) => {
      const corp = findCorp('5');
      await page.goto('/my/corp/edit-corp?corpId=5');
      await expect(page.getByLabel('公司全称')).toHaveValue(corp.corpName);
      await fill(page, { 公司简称: '城东维修' });
      return {
        times: () => Number(corp.shortName === '城东维修'),
        meanwhile: () => (corp.address = '新塘路 21 号'),
      };
    },
    sent: '**/corp-registry/update*',
    found: '**/corp-registry/5',
    text: '公司简称',
    says: '编辑成功',
  },
  'a certification': {
    user: '陈建国',
    fill: async (page) => {
      const { corpName, address } = findCorp('5');
      const query = new URLSearchParams({ corpId: '5', cityCode: '3301', corpName, address });
      await page.goto(`/my/corp/verify?${query}`);
      await fill(page, { 统一社会信用代码: '911101080123456789', 法人代表姓名: '陈建国' });
      await fill(page, { 法人代表身份证号: '33010219800101123x' });
      await takePicture(page, () => page.getByText('营业执照', { exact: true }).click());
      await expect(page.locator('app-picture-row img')).toHaveAttribute('src', /^data:/);
      return { times: () => verifications.length };
    },
    sent: '**/corp-verify/apply',
    found: '**/corp-registry/5',
    text: '法人代表姓名',
    says: '该企业已经申请认证，请等待审核结果!',
  },
  'an address': {
    user,
    fill: async (page) => {
      await page.goto('/my/user-info/user-address-add');
      await page.getByText('选择地区').click();
      await pickArea(page, '浙江省', '杭州市', '上城区');
      await fill(page, { 详细地址: '文晖路1号' });
      await page.getByRole('switch').click();
      return {
        times: () => addresses.filter(({ detail }) => detail === '文晖路1号').length,
        before: () => addresses.push(address('7', engineer, '330102', '文晖路1号')),
      };
    },
    sent: '**/address/add',
    found: '**/address/list',
    text: '详细地址',
    button: '保存',
    says: '[默认] 浙江省杭州市上城区 文晖路1号',
  },
  'an identity card': {
    user: '郑凯',
    fill: async (page) => {
      await page.goto('/my/user-info/certify-idcard');
      await fill(page, { 姓名: '郑凯', 身份证号: '33010219900307451X' });
      return { times: () => Number(account('郑凯').isUserReal) };
    },
    sent: '**/certify/id-card',
    found: '**/user-real/get',
    text: '姓名',
    says: '身份证认证成功！',
    isForgotten: true,
  },
  'a new password': {
    fill: async (page) => {
      await page.goto('/user/forget');
      await page.getByLabel('+86').fill('13800000005');
      await enterCode(page, '13800000005');
      await fill(page, { 新密码: 'secret1', 确认密码: 'secret1' });
      const found = users.find((one) => one.mobile === '13800000005');
      return { times: () => Number(found?.password === 'secret1') };
    },
    sent: '**/password/changeBySms',
    found: '**/oauth/mobile/token',
    text: '新密码',
    correct: (page) => fill(page, { 新密码: 'secret2', 确认密码: 'secret2' }),
    button: '修改密码',
    says: '修改成功',
    isForgotten: true,
  },
  'a changed password': {
    user,
    fill: async (page) => {
      await page.goto('/my/setting/change-password');
      await fill(page, { 旧密码: account(user).password ?? '' });
      await fill(page, { 新密码: 'secret1', 确认新密码: 'secret1' });
      return { times: () => Number(account(user).password === 'secret1') };
    },
    sent: '**/password/change',
    found: '**/oauth/mobile/token',
    text: '新密码',
    correct: (page) => fill(page, { 新密码: 'secret2', 确认新密码: 'secret2' }),
    says: '修改成功',
    isForgotten: true,
  },
  'an account': {
    fill: async (page) => {
      await page.goto('/user/register');
      await fill(page, { 账号: mobile });
      await enterCode(page, mobile);
      await fill(page, { 密码: 'secret1' });
      await page.getByRole('checkbox', { name: '同意' }).click();
      return { times: () => users.filter((one) => one.mobile === mobile).length };
    },
    sent: '**/register/mobile',
    found: '**/oauth/mobile/token',
    text: '密码',
    button: '注册',
    correct: (page) => fill(page, { 密码: 'secret2' }),
    // The tutorial.
    says: '继续',
    isForgotten: true,
  },
} satisfies Record<string, Kind>);
