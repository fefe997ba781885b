import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, provideRouter } from '@angular/router';
import { AuditResult } from '../../core/orders/work-order';
import { MessageService } from '../../core/pages/message.service';
import { Overlays } from '../../core/pages/overlays';
import { BaiduMapService } from '../../core/place/map.service';
import { Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { unsent } from '../../shared/attachments/unsent';
import { FormCheck } from '../../shared/forms/form-check';
import { CityPickerService } from '../../shared/pickers/area/city-picker.service';
import { WorkSelectorService } from '../pickers/work-selector.service';
import type { WorkDetail } from '../work-record';
import { WorkSteps } from '../work-steps';
import { type FinishDraft, FinishForm } from './finish-form';

const config = '/api/wendro/service-config/demander/getConfig';
const groups = '/api/wendro/file-config/demander/list';

const order: Partial<WorkDetail> = {
  workId: '7',
  workSysType: 1,
  demanderCorp: '1',
  customCorpName: '东海银行',
  serial: 'A1',
  smallClass: '511',
  smallClassName: '存取款一体机',
  district: '330102',
  zone: 1,
  contactName: '何佳',
  contactPhone: '13800000001',
  address: '天城路 1 号',
  description: '',
};
const done = {
  startTime: '2027-01-02 10:30',
  endTime: '2027-01-02 11:30',
  solved: 'Y',
  description: '已更换',
  satisfaction: 5,
  signature: { status: AuditResult.PASS, image: 'data:image/png;base64,AA' },
};

/** What the server answers by path; the rest it doesn't tell. */
let answers: Record<string, unknown>;
let here: Promise<{ addr: string }>;
const page = document.body.appendChild(document.createElement('div'));
const selectors = { createAddressSelector: vi.fn() };

async function open(
  work: Partial<WorkDetail> = {},
  { isEdit = false, kept = undefined as FinishDraft | undefined } = {},
): Promise<FinishForm> {
  const post = async (path: string) =>
    path in answers ? { code: 0, data: answers[path] } : undefined;
  TestBed.configureTestingModule({
    providers: [
      FinishForm,
      provideRouter([]),
      { provide: ElementRef, useValue: { nativeElement: page } },
      { provide: ActivatedRoute, useValue: { snapshot: { data: { isEdit } } } },
      { provide: Server, useValue: { post } },
      { provide: WorkSteps, useValue: { load: async () => ({ data: { ...order, ...work } }) } },
      { provide: UserService, useValue: { corpId: () => '3' } },
      { provide: BaiduMapService, useValue: { getPosInfo: () => here } },
      { provide: MessageService, useValue: { loadingWhile: (work: unknown) => work } },
      { provide: Overlays, useValue: {} },
      { provide: WorkSelectorService, useValue: selectors },
      { provide: CityPickerService, useValue: {} },
    ],
  });
  const finish = TestBed.inject(FinishForm);
  const isFake = vi.isFakeTimers();
  if (!isFake) vi.useFakeTimers();
  await finish.open('7', Promise.resolve(kept));
  // What isn't seen at first is asked for once the form is painted.
  await vi.advanceTimersByTimeAsync(300);
  if (!isFake) vi.useRealTimers();
  return finish;
}

const explain = (finish: FinishForm) => finish.failing()?.errors?.['explain'] as string | undefined;
const on = (...items: number[]) => items.map((itemId) => ({ itemId, itemValue: '2' }));

beforeEach(() => {
  localStorage.clear();
  answers = { [config]: [], [groups]: [] };
  here = Promise.resolve({ addr: '庆春东路 66 号' });
});

it.each<[string, Partial<WorkDetail>, object, string | undefined]>([
  ['a complete finish passes', {}, {}, undefined],
  [
    'a machine needs its class first',
    { smallClass: '0', serial: '', zone: undefined },
    {},
    '设备类型:为必填项',
  ],
  [
    'other orders need no machine',
    { workSysType: 4, smallClass: '0', serial: '', zone: undefined },
    {},
    undefined,
  ],
  ['an empty piece is no serial number', {}, { serials: 'A1,,B2' }, '出厂序列号必须含有字母或数字'],
  ['a full-width comma parts two of them', {}, { serials: 'A1，B2' }, undefined],
  [
    'several may be long together',
    {},
    { serials: `${'A'.repeat(40)},${'B'.repeat(40)}` },
    undefined,
  ],
  [
    'dashes are no model',
    {},
    { model: { brandId: '6', brandName: '', modelName: '--' } },
    '设备型号必须含有字母或数字',
  ],
  [
    'the order of the times comes before what is empty',
    { contactName: '' },
    { endTime: '2027-01-02 10:30:59' },
    '服务完成时间不能早于或等于服务开始时间',
  ],
  ['what is empty is named in its order', { contactName: '' }, { solved: null }, '联系人:为必填项'],
  ['a short phone number', {}, { contactPhone: '12345' }, '联系电话:无效固话或手机'],
  ['a long phone number', {}, { contactPhone: '1'.repeat(21) }, '联系电话:长度需小于等于20'],
  ['person-days need their number', {}, { warrantyMode: 30 }, '人天:为必填项'],
  ['person-days in letters', {}, { manDay: '两天', warrantyMode: 30 }, '人天:请输入正整数或正小数'],
  ['too many person-days', {}, { manDay: '100000', warrantyMode: 30 }, '人天:值需小于等于99999'],
  ['other modes ask for none', {}, { manDay: '两天', warrantyMode: 10 }, undefined],
  ['kilometres with a fraction', {}, { totalKilometers: '12.5' }, undefined],
  ['kilometres below zero', {}, { totalKilometers: '-1' }, '总公里数:请输入正整数或正小数'],
  ['too many kilometres', {}, { totalKilometers: '1000000' }, '总公里数:值需小于等于999999'],
  ['a long text', {}, { description: '长'.repeat(501) }, '服务情况:长度需小于等于500'],
  ['no signature', {}, { signature: { status: null } }, '客户签名:为必填项'],
])('%s', async (_, work, entered, told) => {
  const finish = await open(work);
  finish.form.patchValue({ ...done, ...entered });
  expect(explain(finish)).toBe(told);
});

it.each<[string, number, number[], string]>([
  ['the brand first', 1, [1, 2, 3], '设备品牌不能为空'],
  ['then the model', 1, [2, 3], '设备型号不能为空'],
  ['then its specification', 1, [3], '设备规格不能为空'],
  ['in other words where there is no machine', 4, [1], '设备品牌:为必填项'],
])('what the demander asks for is named: %s', async (_, workSysType, items, told) => {
  answers[config] = on(...items);
  const finish = await open({ workSysType, contactName: workSysType === 1 ? '' : '何佳' });
  finish.form.patchValue(done);
  expect(explain(finish)).toBe(told);
});

it('an edited finish names the serial number before the class, and needs no description', async () => {
  const finish = await open({ smallClass: '0', serial: '' }, { isEdit: true });
  finish.form.patchValue({ ...done, description: '', workFeeStatus: 2 });
  expect(explain(finish)).toBe('出厂序列号:为必填项');
  finish.form.patchValue({
    serials: 'A1',
    deviceClass: { largeClassId: '5', largeClassName: '', smallClassId: '51' },
  });
  expect(explain(finish)).toBeUndefined();
});

it('the address follows the phone until the engineer chooses one', async () => {
  vi.useFakeTimers();
  const finish = await open();
  const { finishAddress } = finish.form.controls;
  await vi.advanceTimersByTimeAsync(300);
  expect(finishAddress.value).toBe('庆春东路 66 号');
  here = Promise.resolve({ addr: '天城路 1 号' });
  // Nobody looks at the form.
  page.className = 'ion-page-hidden';
  await vi.advanceTimersByTimeAsync(60_000);
  expect(finishAddress.value).toBe('庆春东路 66 号');
  page.className = '';
  await vi.advanceTimersByTimeAsync(30_000);
  expect(finishAddress.value).toBe('天城路 1 号');
  selectors.createAddressSelector.mockResolvedValueOnce({ address: '机房二楼' });
  await finish.openAddressSelector();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(finishAddress.value).toBe('机房二楼');
  vi.useRealTimers();
});

it('asks about helpers who never came, and about missing pictures', async () => {
  const helpers = ['王强', '吴俊', '郑凯'].map((engineerName, index) => ({
    engineerId: `${index}`,
    engineerName,
  }));
  const workSignList = [{ operator: '1' }] as WorkDetail['workSignList'];
  const finish = await open({ togetherEngineerList: helpers, workSignList, workSysType: 4 });
  expect(finish.questions()).toEqual([
    '协同工程师王强,郑凯还未签到，是否继续提交？',
    '上传附件不符合要求，是否之后补传',
  ]);
  finish.form.controls.pictures.controls.fileList.setValue([{ id: '9' }]);
  expect(finish.questions()).toHaveLength(1);
});

it('sends what was entered to the minute, and the pictures without their bytes', async () => {
  const finish = await open();
  finish.form.patchValue({ ...done, helpNames: ' 张三， 李四,' });
  finish.helpNamesChange();
  const bytes = { id: '9', url: 'data:image/jpeg;base64,AAAA', type: 'image/jpeg' };
  finish.form.controls.pictures.controls.fileList.setValue([bytes]);
  const record = finish.toRecord([]);
  expect(record.forFinishFile).toBeUndefined();
  expect(record).toMatchObject({
    startTime: new Date('2027-01-02T10:30').toISOString(),
    helpNames: '张三,李四',
    serviceCorp: '3',
    files: '9',
    filesStatus: 2,
    signatureStatus: '1',
  });
  expect(JSON.stringify(record.fileList)).not.toContain('AAAA');
});

it('tells with an edited finish that its custom fields were emptied', async () => {
  const customFieldDataList = [{ fieldId: '421', fieldName: '处理结果', fieldValue: '已修复' }];
  const work = { ...order, customFieldDataList } as WorkDetail;
  const finish = await open(work, { isEdit: true });
  expect(finish.toRecord([]).customFieldDataList).toEqual([]);
});

it('the fees that the server offers are awaited, also when the form has just come back', async () => {
  const kept = (await open()).toDraft();
  TestBed.resetTestingModule();
  const fees = [{ implementName: '上门服务费', amount: 180 }];
  answers['/api/wendro/work-fee-implement-define/listByWork'] = fees;
  const finish = await open({}, { kept });
  expect(await TestBed.inject(FormCheck).isComplete(finish.form)).toBe(true);
  expect(finish.toRecord([]).workFeeImplementDtoList).toEqual(fees);
});

it('puts back what was kept, also while the server doesn’t tell of the groups of its pictures', async () => {
  answers[groups] = [{ id: '9', groupName: '正面照', minNum: 1, maxNum: 3, description: '' }];
  const finish = await open();
  finish.form.patchValue({ ...done, contactName: '金伟民' });
  finish.files.picturesOf('9').setValue([{ id: '55' }]);
  const onItsWay = { name: 'a.jpg', url: 'data:,a' };
  unsent.set(finish.files.picturesOf('9'), [onItsWay]);
  const fields = [{ fieldId: '421', fieldValue: '已修复' }];
  const kept = finish.toDraft(fields);

  TestBed.resetTestingModule();
  const { [groups]: found, ...others } = answers;
  answers = others;
  const together = await open({}, { kept });
  expect(together.toRecord([]).files).toContain('55');

  TestBed.resetTestingModule();
  answers = { ...others, [groups]: found };
  const again = await open({}, { kept: together.toDraft() });
  expect(again.form.value).toMatchObject({ contactName: '金伟民', solved: 'Y' });
  expect(again.files.picturesOf('9').value).toEqual([{ id: '55' }, { ...onItsWay, id: '' }]);
  expect(again.customFields()).toEqual(fields);
  expect(explain(again)).toBeUndefined();
});

it('an address that was not found before the phone ended the app is still looked for', async () => {
  here = new Promise(() => undefined);
  const kept = (await open()).toDraft();
  TestBed.resetTestingModule();
  here = Promise.resolve({ addr: '庆春东路 66 号' });
  const again = await open({}, { kept });
  await vi.waitFor(() => expect(again.form.value.finishAddress).toBe('庆春东路 66 号'));
});

it('what the order has learnt since stays, but for what was entered', async () => {
  const finish = await open();
  finish.form.patchValue({ contactName: '金伟民' });
  const kept = finish.toDraft();
  TestBed.resetTestingModule();
  const helpers = [{ engineerId: '1003', engineerName: '张磊' }];
  const again = await open({ togetherEngineerList: helpers }, { kept });
  expect(again.form.value).toMatchObject({ contactName: '金伟民', helpers });
});

it('a mistyped serial number takes away nothing that the order came with', async () => {
  const finish = await open();
  const enter = async (serials: string, found: object | null) => {
    answers['/api/device/device-info/findByWhere'] = found;
    finish.form.patchValue({ serials });
    finish.codeChange();
    await new Promise((resolve) => setTimeout(resolve));
  };
  await enter('A2', { serial: 'A2', branchId: '401', contactName: '金伟民', address: '一路' });
  expect(finish.form.value).toMatchObject({ contactName: '金伟民', address: '一路' });
  await enter('A3', null);
  expect(finish.form.value).toMatchObject({
    deviceBranch: null,
    contactName: '何佳',
    address: '天城路 1 号',
  });
});
