import type { Page } from '@playwright/test';
import { photosOf, reasonsOf } from '../gateway/world/kl-case-photos.ts';
import { cases, isOrvb, type Case } from '../gateway/world/kl-cases.ts';
import { failedSends } from '../gateway/world/kl-failed-sends.ts';
import { bankParts, type StoredBankPart } from '../gateway/world/kl-orvb-registers.ts';
import { isRetrofit, partReplaces, replacesOf } from '../gateway/world/kl-part-replaces.ts';
import { repairs } from '../gateway/world/kl-repairs.ts';
import { trace } from '../gateway/world/kl-steps.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { choose, expect, tap } from './app.ts';
import { testLostAnswers } from './lost-answers.ts';

const engineer = '1012';

function open(page: Page, screen: string, query: Record<string, string>) {
  return page.goto(`/kl/work/${screen}?${new URLSearchParams(query)}`);
}

async function pick(page: Page, label: string, ...entries: string[]): Promise<void> {
  await page.locator('app-picker-row', { hasText: label }).first().click();
  const picker = page.locator('ion-modal');
  for (const entry of entries) await picker.locator('ion-item', { hasText: entry }).click();
  await expect(picker).toHaveCount(0);
}

function caseIn(workStatus: number, isMeant: (one: Case) => boolean = () => true): Case {
  const found = cases.find(
    (one) =>
      one.workStatus === workStatus &&
      one.engineers.split(',').includes(engineer) &&
      !isRetrofit(one) &&
      isMeant(one),
  );
  if (!found) throw new Error('no such CASE');
  return found;
}

/** A CASE of the bank's, with such a part as the tests enter. */
function likeBankPart(): [Case, StoredBankPart] {
  const one = caseIn(WorkStatus.IN_SERVICE, ({ customId }) => isOrvb(customId));
  const { workCode: caseId, modelId: deviceType, serial: deviceCode } = one;
  const like = { caseId, deviceType, deviceCode, replaceType: 2, moduleCode: '8' };
  bankParts.push({ ...like, replaceId: 998, replaceNote: '磨损' });
  return [one, bankParts[bankParts.length - 1]];
}

testLostAnswers({
  'a change of a CASE': {
    user: '黄志刚',
    fill: async (page) => {
      const one = caseIn(WorkStatus.TO_SIGN);
      await open(page, 'case-mod', { workCode: one.workCode });
      await page.getByLabel('报修内容').fill('读卡器吞卡');
      await page.getByLabel('修改原因').fill('客户补充');
      return {
        times: () => one.traces.filter(({ type }) => type === '修改CASE').length,
        meanwhile: () => one.traces.unshift(trace('CASE延期', '黄志刚', Date.now(), '读卡器吞卡')),
      };
    },
    record: '**/atmcase/detail/*',
    sent: '**/modCaseSubmit',
    found: '**/atmcase/detail/*',
    text: '修改原因',
    says: 'CASE修改成功～',
  },
  'a returned request': {
    user: '赵磊',
    fill: async (page) => {
      const [repair] = repairs.filter(
        ({ workStatus, manager }) => workStatus === WorkStatus.TO_ASSIGN && manager === '1007',
      );
      const { id: repairId, serviceId } = repair;
      await open(page, 'return-handle', { repairId, serviceId });
      await choose(page, '退单原因', '重复报修');
      await tap(page, '确定');
      await page.getByLabel('退单意见').fill('重复');
      return {
        times: () => repair.traces.filter(({ type }) => type === '退单').length,
        meanwhile: () => repair.traces.unshift(trace('转处理', '赵磊', Date.now(), '重复')),
      };
    },
    isForgotten: true,
    record: '**/returnHandle',
    sent: '**/returnHandleSubmit',
    found: '**/findRepairDetail',
    text: '退单意见',
    says: '退单成功～',
  },
  'a new CASE': {
    user: '黄志刚',
    fill: async (page) => {
      await open(page, 'case-add', {});
      await pick(page, '服务站', 'Kelvo宁波服务站');
      await pick(page, '客户名称', '甬江银行', '甬江银行宁波分行');
      await pick(page, '设备网点', '人民路');
      await choose(page, 'CASE类型', '查账');
      await choose(page, '是否预约', '否');
      await choose(page, '交通工具', '已在现场');
      const before = cases.length;
      return {
        times: () => cases.length - before,
        meanwhile: () => cases.push({ ...cases[0], workCode: 'YC2', serviceRequest: '查账' }),
      };
    },
    sent: '**/addCaseSubmit',
    found: '**/listCaseByWorkStatus',
    text: '报修内容',
    says: '新建CASE成功！',
  },
  'a sign-in at the site': {
    user: '黄志刚',
    fill: async (page) => {
      const one = caseIn(WorkStatus.TO_SIGN, ({ customId }) => isOrvb(customId));
      one.faces = ['1'];
      await open(page, 'case-sign', { workCode: one.workCode });
      await page.getByLabel('陪同人员统一认证号').fill('980045210');
      return {
        times: () => one.traces.filter(({ operatorName }) => operatorName === '黄志刚').length,
        meanwhile: () => one.traces.unshift(trace('签到', '周建平', Date.now())),
      };
    },
    record: '**/atmcase/sign/*',
    sent: '**/signSubmit',
    found: '**/atmcase/detail/*',
    text: '陪同人员统一认证号',
    says: '签到成功～',
  },
  'a closed CASE': {
    user: '黄志刚',
    fill: async (page) => {
      const one = caseIn(WorkStatus.IN_SERVICE, ({ customId }) => !isOrvb(customId));
      Object.assign(one, { workTypeName: '查账', workSubType: undefined });
      await open(page, 'case-finish', { workCode: one.workCode });
      await page.getByLabel('关闭说明').fill('已核对');
      await choose(page, '不跟单分类', '其他');
      await tap(page, '确定');
      await page.getByLabel('其他分类').fill('查账');
      await page.getByLabel('行方陪同人员', { exact: true }).fill('沈国良');
      await page.getByLabel('联系方式').fill('13800003306');
      return {
        times: () => one.traces.filter(({ operatorName }) => operatorName === '黄志刚').length,
        meanwhile: () => {
          one.workStatus = WorkStatus.CLOSED;
          one.traces.unshift(trace('关闭CASE', '周建平', Date.now()));
        },
      };
    },
    asks: true,
    isForgotten: true,
    sent: '**/finishCaseSubmit',
    found: '**/atmcase/detail/*',
    text: '关闭说明',
    says: '关闭成功',
  },
  'a reason for missing photos': {
    user: '黄志刚',
    fill: async (page) => {
      const one = cases.find(
        ({ photosMissing, workCode }) => photosMissing && !photosOf('evidence', workCode).length,
      );
      if (!one) throw new Error('no CASE lacks photos');
      Object.assign(one, { engineers: engineer, workTypeName: '维护' });
      await open(page, 'case-pic/detail', { workCode: one.workCode });
      await choose(page, '本次是否上传设备照片', '否');
      await page.getByLabel('不上传设备照片原因').fill('机房禁止拍照');
      return { times: () => Number(reasonsOf(one)?.reason === '机房禁止拍照') };
    },
    button: '不上传照片提交',
    sent: '**/addNoPhotoReason',
    found: '**/listCasePhoto/*',
    text: '不上传设备照片原因',
    says: '提交成功',
  },
  'a corrected send': {
    user: '赵磊',
    fill: async (page) => {
      const [send] = failedSends;
      await page.goto(`/kl/orvb/bxsend-create-fail/mod?tranID=${send.tranID}`);
      await page.getByLabel('终端号', { exact: true }).fill('A5701001');
      return { times: () => Number(!failedSends.includes(send)) };
    },
    isForgotten: true,
    sent: '**/modBxSendCreateFailSubmit',
    found: '**/listBxSendCreateFail',
    text: '终端号',
    says: '补录失败列表',
  },
  'a changed part': {
    user: '黄志刚',
    text: '备注',
    fill: async (page) => {
      const one = caseIn(WorkStatus.IN_SERVICE, (one) => !replacesOf(one).length);
      const part = { ...partReplaces[0], workCode: one.workCode, serial: one.serial.split(',')[0] };
      const stored = { ...part, id: '1', audited: false, downDepot: '36' };
      partReplaces.push(stored, { ...stored, id: '2', replaceDesc: '磨损' });
      await open(page, 'kl-part/mod', { workCode: one.workCode, partReplaceId: '1' });
      await page.getByLabel('备注').fill('磨损');
      return {
        times: () => partReplaces.filter((one) => one.id === '1' && one !== stored).length,
      };
    },
    record: '**/modPartReplace',
    sent: '**/modPartReplaceSubmit',
    found: '**/modPartReplace',
    says: '修改成功。',
  },
  "a part of the bank's": {
    user: '黄志刚',
    fill: async (page) => {
      const [one] = likeBankPart();
      await open(page, 'orvb-part/add', { workCode: one.workCode, deviceType: one.modelId });
      await choose(page, '更换类型', '维修');
      await choose(page, '备件名称', '触摸屏');
      await page.getByLabel('备注').fill('磨损');
      return {
        times: () => bankParts.filter(({ caseId }) => caseId === one.workCode).length,
      };
    },
    sent: '**/addReplaceSubmit',
    found: '**/orvb/replace/list/*',
    text: '备注',
    says: '备件更换类型',
  },
  "a changed part of the bank's": {
    user: '黄志刚',
    fill: async (page) => {
      const [{ workCode, modelId }, like] = likeBankPart();
      bankParts.push({ ...like, replaceId: 997, replaceNote: '' });
      const query = { ycaseId: workCode, deviceType: modelId, replaceId: '997' };
      await open(page, 'orvb-part/mod', query);
      await page.getByLabel('备注').fill('磨损');
      return {
        times: () => bankParts.filter(({ replaceNote }) => replaceNote === '磨损').length,
      };
    },
    sent: '**/modReplaceSubmit',
    found: '**/orvb/replace/list/*',
    text: '备注',
    says: '备件更换类型',
  },
  'a new part': {
    user: '黄志刚',
    found: '**/listPartReplace',
    text: '备注',
    fill: async (page) => {
      const one = caseIn(WorkStatus.IN_SERVICE, (one) => !replacesOf(one).length);
      await open(page, 'kl-part/add', { workCode: one.workCode });
      await choose(page, '备件更换类型', '只换下');
      await page.getByText('备件名称', { exact: true }).click();
      const picker = page.locator('app-kl-part-select');
      await picker.getByRole('searchbox').fill('橡胶滚轮');
      await picker.getByRole('button', { name: '橡胶滚轮' }).click();
      await choose(page, '换下备件带回库房', 'Kelvo宁波备件库');
      await page.getByLabel('备注').fill('磨损');
      const { workCode, serial } = one;
      return {
        times: () => replacesOf(one).filter(({ id }) => id !== '1').length,
        meanwhile: () => partReplaces.push({ ...partReplaces[0], id: '1', workCode, serial }),
      };
    },
    record: '**/addPartReplace',
    sent: '**/addPartReplaceSubmit',
    says: '添加成功。',
  },
});
