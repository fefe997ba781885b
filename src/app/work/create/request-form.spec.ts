import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { FormValidators } from '../../core/forms/form-validators';
import { MessageService } from '../../core/pages/message.service';
import { Overlays } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { enter } from '../../shared/forms/entry-draft';
import { FormCheck } from '../../shared/forms/form-check';
import { CityPickerService } from '../../shared/pickers/area/city-picker.service';
import { WorkSelectorService } from '../pickers/work-selector.service';
import { RequestForm } from './request-form';
import { toWorkRequest } from './to-work-request';

const workTypes = '/api/wendro/work-type/list';
const config = '/api/wendro/service-config/corp/getConfig';
const lookUp = '/api/device/device-info/findByWhere';
const demanders = '/api/wendro/demander-service/demander/list';

/** The last toast, and every call that waits for its answer. */
let told: string;
let calls: { path: string; body: unknown; answer: (data: unknown) => void }[];
const selectors = {
  createDemanderSelector: vi.fn(),
  createCustomerSelector: vi.fn(),
  createDeviceBranchSelector: vi.fn(),
  createDeviceClassSelector: vi.fn(),
  createDeviceSpecificationSelector: vi.fn(),
  createDeviceBrandSelector: vi.fn(),
};

function open(choosesDemander = false, isSupplement = false): RequestForm {
  told = '';
  calls = [];
  const server = {
    get: async () => ({ data: [{ branchId: '31', branchName: '城东' }] }),
    post: (path: string, body: unknown) =>
      new Promise((resolve) => {
        calls.push({ path, body, answer: (data) => resolve({ code: 0, data }) });
      }),
  };
  TestBed.configureTestingModule({
    providers: [
      RequestForm,
      {
        provide: ActivatedRoute,
        useValue: { snapshot: { data: { choosesDemander, isSupplement } } },
      },
      { provide: Server, useValue: server },
      { provide: UserService, useValue: { corpId, currentCorp, userId } },
      { provide: MessageService, useValue: messages },
      { provide: Overlays, useValue: {} },
      { provide: WorkSelectorService, useValue: selectors },
      { provide: CityPickerService, useValue: {} },
    ],
  });
  return TestBed.inject(RequestForm);
}

const messages = {
  presentToast: (text: string) => (told = text),
  loadingWhile: (work: Promise<unknown>) => work,
};
const corpId = () => '1';
const currentCorp = () => ({ shortName: '甲' });
const userId = () => '1001';

const failureOf = ({ form }: RequestForm) => FormValidators.getErrorExplain(form);

/** Answers the oldest call to this path that still waits. */
async function answer(path: string, data: unknown): Promise<void> {
  const index = calls.findIndex((call) => call.path === path);
  const [call] = calls.splice(index, 1);
  call.answer(data);
  await new Promise((resolve) => setTimeout(resolve));
}

const on = (...items: number[]) => items.map((itemId) => ({ itemId, itemValue: '2' }));
const cashMachine = { largeClassId: '5', largeClassName: '', smallClassId: '51' };

it('serial numbers are brought into form and set the number of devices', () => {
  const request = open();
  const { serials, deviceNum } = request.form.controls;
  const enter = (text: string) => {
    serials.setValue(text);
    request.codeChange();
    return [serials.value, deviceNum.value];
  };
  expect(enter('a1，b2')).toEqual(['A1,B2', '2']);
  expect(enter('a1')).toEqual(['A1', '1']);
  expect(enter('A1,')).toEqual(['A1,', '2']);
  expect(enter(`a1,b2,${'x'.repeat(51)}`)).toEqual([`a1,b2,${'x'.repeat(51)}`, '2']);
  expect(told).toBe('出厂序列号：单个长度需小于等于50！');
});

it.each([
  ['', '', '1'],
  ['0', 'A1,B2', '2'],
  ['1', 'A1,B2,C3', '3'],
  ['5', 'A1', '5'],
  ['1.5', 'A1', '1.5'],
])('with %s entered for the serials "%s" there are %s devices', (entered, serials, number) => {
  const request = open();
  request.form.patchValue({ deviceNum: entered, serials });
  request.deviceNumChange();
  expect(request.form.value.deviceNum).toBe(number);
});

it('work types that the server did not tell are asked for again at a tap on their row', async () => {
  const request = open();
  await answer(workTypes, null);
  expect(request.workTypeList()).toEqual([]);
  void request.initWorkType();
  await answer(workTypes, [{ id: '101', name: 'ATM维修', sysType: 1 }]);
  expect(request.workTypeList()).toHaveLength(1);
});

it('what the demander has switched on is needed, and named in its order', async () => {
  const request = open();
  request.form.patchValue({ workType: '101', basicServiceFee: '' });
  expect(failureOf(request)).toBe('客户名称:为必填项');
  await answer(config, on(4, 6, 7));
  expect(failureOf(request)).toBe('委托单号:为必填项');
  request.form.patchValue({
    checkWorkCode: 'WT1',
    customer: { customId: '0', id: '0', name: '新客户' },
  });
  expect(failureOf(request)).toBe('设备网点:为必填项');
  request.form.patchValue({
    deviceBranch: { branchId: '0', branchName: '新网点' },
    district: { areaCode: '330102', locate: '' },
    contactName: '周敏',
    contactPhone: '0571-86001031',
  });
  expect(failureOf(request)).toBe('费用报价:为必填项');
  request.checkBasicFee();
  expect(failureOf(request)).toBe('服务请求:为必填项');
  request.form.patchValue({
    serviceRequest: { serviceRequest: '卡钞', faultType: [] },
    serials: 'A1，',
    model: { brandId: '6', brandName: '', modelId: '0', modelName: '型号' },
  });
  expect(failureOf(request)).toBe('出厂序列号必须含有字母或数字');
  request.form.patchValue({ serials: 'A1' });
  expect(failureOf(request)).toBe('设备型号必须含有字母或数字');
});

it.each([
  [8, 'createCustomerSelector'],
  [9, 'createDeviceBranchSelector'],
  [12, 'createDeviceSpecificationSelector'],
  [11, 'createDeviceBrandSelector'],
])('item %i lets users add entries in %s alone', async (item, picker) => {
  const request = open();
  const customer = { customId: '201', id: '1', name: '东海银行' };
  request.form.patchValue({ customer, deviceClass: cashMachine });
  await answer(config, on(item));
  await request.machine.openCustomCorpSelector();
  await request.machine.openDeviceBranchSelector();
  await request.machine.openDeviceSpecificationSelector();
  await request.machine.openDeviceBrandSelector();
  const allowing = Object.entries(selectors).filter(
    ([, create]) => create.mock.lastCall?.[1]?.isAllowCreate,
  );
  expect(allowing.map(([name]) => name)).toEqual([picker]);
});

it("a template fills the order's number, unless the user was faster", async () => {
  const template = [{ itemId: 10, itemValue: 'WT-' }];
  const request = open();
  await answer(config, template);
  expect(request.form.value.checkWorkCode).toBe('WT-');

  TestBed.resetTestingModule();
  const slow = open();
  slow.form.controls.checkWorkCode.setValue('MY-1');
  slow.form.controls.checkWorkCode.markAsDirty();
  await answer(config, template);
  expect(slow.form.value.checkWorkCode).toBe('MY-1');
});

const customer = { customId: '201', id: '1', name: '东海银行' };
const found = {
  serial: 'A1',
  brandId: '6',
  brandName: '恒信',
  modelId: '61',
  customId: '201',
  customCorp: '1',
  customCorpName: '东海银行',
  branchId: '401',
  branchName: '城东',
  contactName: '何佳',
  contactPhone: '13800000001',
  address: '一路',
};

/** The user enters a serial number; gives what the archive is asked. */
function search(request: RequestForm, serials: string) {
  enter(request.form, { serials, deviceClass: cashMachine });
  request.codeChange();
  return calls.find(({ path }) => path === lookUp)?.body;
}

describe('a late reply of the archive', () => {
  it('fills the form in, but for what the user has entered', async () => {
    const request = open();
    search(request, 'a1,b2');
    enter(request.form, { contactName: '金伟民' });
    await answer(lookUp, found);
    expect(request.form.getRawValue()).toMatchObject({
      serials: 'A1,B2',
      customer,
      model: { modelId: '61' },
      contactName: '金伟民',
      contactPhone: '13800000001',
    });
  });

  it('changes nothing while another number is typed, or after a customer was', async () => {
    const request = open();
    search(request, 'A1');
    enter(request.form, { serials: 'C3' });
    await answer(lookUp, found);
    expect(request.form.value).toMatchObject({ serials: 'C3', customer: null, model: null });

    search(request, 'A1');
    const typed = { customId: '0', id: '0', name: '新客户' };
    selectors.createCustomerSelector.mockResolvedValueOnce(typed);
    await request.machine.openCustomCorpSelector();
    await answer(lookUp, found);
    expect(request.form.value).toMatchObject({ customer: typed, deviceBranch: null, model: null });
    expect(request.machine.foundSerial()).toBeNull();
  });

  it('is awaited when the order is sent', async () => {
    const request = open();
    await answer(config, []);
    await answer(workTypes, []);
    search(request, 'A1');
    const isComplete = TestBed.inject(FormCheck).isComplete(request.form);
    await answer(lookUp, found);
    expect(await isComplete).toBe(true);
    expect(request.form.value).toMatchObject({ customer, model: { modelId: '61' } });
  });
});

/** Ends the app, and opens the form again with what was kept of it. */
function reopen(request: RequestForm, ...kind: Parameters<typeof open>): RequestForm {
  const kept = structuredClone(request.toDraft());
  TestBed.resetTestingModule();
  const again = open(...kind);
  again.restore(kept);
  return again;
}

it.each([false, true])(
  'a corrected serial number leaves nothing of the former machine but what the user has entered; app ended: %s',
  async (isEnded) => {
    let request = open();
    enter(request.form, { customer });
    search(request, 'A1');
    await answer(lookUp, found);
    enter(request.form, { contactName: '金伟民' });
    if (isEnded) {
      request = reopen(request);
      expect(request.form.value).toMatchObject({ model: { modelId: '61' }, address: '一路' });
      await answer(lookUp, found);
      expect(request.machine.foundSerial()).toBe('A1');
    }

    const asked = { serial: 'A2', customId: '201', modelId: undefined, brandId: undefined };
    expect(search(request, 'A2')).toMatchObject(asked);
    await answer(lookUp, { serial: 'A2', customId: '201', brandId: '7', modelId: '71' });
    expect(request.form.getRawValue()).toMatchObject({
      customer,
      model: { modelId: '71' },
      deviceBranch: null,
      contactName: '金伟民',
      address: null,
    });
  },
);

it('a branch that the user has chosen stays with its customer, whatever the archive says', async () => {
  const request = open();
  search(request, 'A1');
  await answer(lookUp, found);
  const deviceBranch = { branchId: '402', branchName: '城北', contactName: '金伟民' };
  selectors.createDeviceBranchSelector.mockResolvedValueOnce(deviceBranch);
  await request.machine.openDeviceBranchSelector();
  const chosen = { customer, deviceBranch, contactName: '金伟民' };
  search(request, 'A1,B2');
  await answer(lookUp, found);
  expect(request.form.getRawValue()).toMatchObject(chosen);
  search(request, 'A3');
  await answer(lookUp, null);
  expect(request.form.getRawValue()).toMatchObject({ ...chosen, model: null });
});

it('another demander starts afresh, whatever still arrives for the last one', async () => {
  const request = open(true);
  await answer(demanders, [{ demanderCorp: '1', demanderCorpName: '甲' }]);
  expect(calls.map(({ body }) => body)).toMatchObject([{ demanderCorp: '1' }, { corpId: '1' }]);
  request.form.patchValue({
    serials: 'A1',
    workType: '101',
    deviceClass: cashMachine,
    basicServiceFee: '20',
    contactName: '何佳',
  });
  request.codeChange();
  await answer(lookUp, { serial: 'A1' });
  expect(request.machine.foundSerial()).toBe('A1');
  request.codeChange();

  selectors.createDemanderSelector.mockResolvedValueOnce({ id: '2', name: '乙' });
  await request.openDemanderCorpSelector();
  await answer(workTypes, [{ id: '101', name: 'ATM维修', sysType: 1 }]);
  await answer(config, on(4, 6, 7));
  await answer(lookUp, { serial: 'A1', customId: '201', customCorpName: '东海银行' });
  expect(request.machine.foundSerial()).toBeNull();
  expect(request.form.controls.demander.dirty).toBe(true);
  expect(request.workTypeList()).toEqual([]);
  expect(request.isOn('WORK_ADD_NEED_QUOTE')).toBe(false);
  expect(request.form.getRawValue()).toMatchObject({
    demander: { id: '2' },
    serials: 'A1',
    workType: null,
    deviceClass: null,
    customer: null,
    contactName: null,
    warranty: null,
    basicServiceFee: '0',
  });

  await answer(workTypes, [{ id: '105', name: '投诉', sysType: 5 }]);
  expect(request.workTypeList()).toHaveLength(1);
});

it('a customer and a branch that are chosen last take away nothing that was typed', async () => {
  const request = open();
  const typed = {
    district: { areaCode: '330102', locate: '' },
    contactName: '沈建',
    contactPhone: '13800001234',
    address: '天城路 1 号',
  };
  request.form.patchValue(typed);
  const customer = { customId: '201', id: '1', name: '东海银行' };
  selectors.createCustomerSelector.mockResolvedValueOnce(customer);
  await request.machine.openCustomCorpSelector();
  const deviceBranch = { branchId: '0', branchName: '新网点', district: '', contactName: '' };
  selectors.createDeviceBranchSelector.mockResolvedValueOnce(deviceBranch);
  await request.machine.openDeviceBranchSelector();
  expect(request.form.getRawValue()).toMatchObject({ customer, deviceBranch, ...typed });

  const other = { branchId: '402', branchName: '城北', contactName: '金伟民' };
  selectors.createDeviceBranchSelector.mockResolvedValueOnce(other);
  await request.machine.openDeviceBranchSelector();
  expect(request.form.getRawValue()).toMatchObject({ contactName: '金伟民', address: null });
});

it('a cancelled picker changes nothing', async () => {
  const request = open();
  const customer = { customId: '201', id: '1', name: '东海银行' };
  request.form.patchValue({ customer, contactName: '何佳' });
  const before = request.form.getRawValue();
  selectors.createCustomerSelector.mockResolvedValueOnce(undefined);
  await request.machine.openCustomCorpSelector();
  expect(request.form.getRawValue()).toEqual(before);
});

it('a typed branch is offered again with the district and contact that the form has by now', async () => {
  const request = open();
  request.form.patchValue({
    customer: { customId: '201', id: '1', name: '东海银行' },
    deviceBranch: { branchId: '0', branchName: '新网点', district: '330102', areaName: '上城区' },
    district: { areaCode: '330108', locate: '滨江区' },
    contactName: '何佳',
  });
  await request.machine.openDeviceBranchSelector();
  expect(selectors.createDeviceBranchSelector.mock.lastCall?.[0]).toMatchObject({
    branchName: '新网点',
    district: '330108',
    areaName: '滨江区',
    contactName: '何佳',
  });
});

it("the engineer's branch comes, though the form was kept without it", async () => {
  const request = open(true, true);
  request.restore(request.toDraft());
  await vi.waitFor(() =>
    expect(request.supplement?.form.value.serviceBranch?.branchName).toBe('城东'),
  );
});

it('a form that has just come back is not sent before the kinds of its work are known', async () => {
  const demander = { id: '1', name: '甲' };
  const first = open(true, true);
  enter(first.form, { demander, workType: '101' });
  const request = reopen(first, true, true);
  const isComplete = TestBed.inject(FormCheck).isComplete(request.form);
  await answer(demanders, [{ demanderCorp: '2', demanderCorpName: '乙' }]);
  await answer(config, []);
  await answer(workTypes, [{ id: '101', name: 'ATM维修', sysType: 1 }]);
  expect(await isComplete).toBe(true);
  expect([request.form.value.demander, request.sysType()]).toEqual([demander, 1]);
});

it('a job that was done without an order needs more, and lets the engineer add more', async () => {
  const request = open(true, true);
  expect(failureOf(request)).toBe('委托商:为必填项');
  expect(toWorkRequest(request.form.getRawValue(), [])).toMatchObject({
    basicServiceFee: undefined,
    files: '',
  });
  await answer(demanders, [{ demanderCorp: '1', demanderCorpName: '甲' }]);
  await answer(config, [{ itemId: 10, itemValue: 'WT-' }]);
  const customer = { customId: '0', id: '0', name: '新客户' };
  request.form.patchValue({
    customer,
    checkWorkCode: 'WT'.repeat(20),
    workType: '101',
    district: { areaCode: '330102', locate: '' },
    contactName: '何佳',
    contactPhone: '13800000001',
  });
  expect(failureOf(request)).toBe('详细地址:为必填项');
  request.form.patchValue({ address: '天城路 1 号' });
  expect(failureOf(request)).toBe('提单日期:为必填项');
  request.form.patchValue({ customer: null, deviceNum: '1.5' });
  expect(failureOf(request)).toBe('设备数量:请输入正整数');
  expect(request.supplement?.form.value.serviceBranch?.branchName).toBe('城东');

  await request.machine.openCustomCorpSelector();
  expect(selectors.createCustomerSelector.mock.lastCall?.[1]).toMatchObject({
    isAllowCreate: true,
  });
  const model = { brandId: '6', brandName: '恒信', modelId: '61', modelName: 'HX-1' };
  request.form.patchValue({ model, deviceClass: cashMachine });
  selectors.createDeviceClassSelector.mockResolvedValueOnce({ ...cashMachine, smallClassId: '52' });
  await request.machine.openDeviceClassSelector();
  expect(request.form.value.model).toBeNull();
});
