import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { MessageService } from '../../core/pages/message.service';
import { Server } from '../../core/server/server';
import { enter } from '../../shared/forms/entry-draft';
import { FormCheck } from '../../shared/forms/form-check';
import { KlSelectorService } from '../frame/kl-selector.service';
import type { CaseChange } from './case-fields';
import type { CaseForm } from './case-form';
import { ChangedCaseForm } from './changed-case-form';
import { NewCaseForm } from './new-case-form';

const now = '2027-01-05 09:00';
const answers: Record<string, unknown> = {
  findWorkOrderById: {
    workOrderId: 'W1',
    customId: 'B1',
    deviceBranchName: '人民路支行',
    workType: '维护',
    modelId: 'M1',
    serial: 'S1',
    currentTime: now,
  },
  findEngineer: { userId: 'E1', engineerName: '黄志刚' },
  ifExistCase: true,
  findDevice: { warrantyStatus: '保内' },
  listWarrantyStatus: ['保内', '保外'].map((id) => ({ id, name: id })),
};

/** A new CASE for a work order. */
function newCase(): CaseForm {
  const form = new NewCaseForm();
  form.open('W1');
  return form;
}

/** A stored CASE for which another machine is chosen. */
function changedCase(): CaseForm {
  const form = new ChangedCaseForm();
  form.form.patchValue({ modelId: 'M1', serials: 'S0', warrantyName: '保外' });
  form.form.patchValue({ deviceBranchName: '人民路支行', workType: '维护' });
  void form.openDeviceSelector();
  return form;
}

const later = '2027-01-05 11:00';

it.each<[string, string, () => CaseForm, CaseChange, CaseChange]>([
  ['the order', 'findWorkOrderById', newCase, {}, { workOrderId: 'W1', engineerId: 'E1' }],
  ['an open CASE at the site', 'ifExistCase', newCase, {}, { traffic: 'H', signTime: now }],
  [
    'an open CASE, though the user travels',
    'ifExistCase',
    newCase,
    { planArriveTime: later },
    { traffic: 'A', planArriveTime: later, signTime: null },
  ],
  ['the warranty', 'findDevice', newCase, {}, { warrantyName: '保内' }],
  ['the warranty of another machine', 'findDevice', changedCase, {}, { warrantyName: '保内' }],
  [
    'the warranty, which the user has chosen',
    'findDevice',
    changedCase,
    { warrantyName: '委保' },
    { warrantyName: '委保' },
  ],
])('a CASE waits for %s', async (_, late, open, entered, expected) => {
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  const ask = async (url: string) => {
    const name = url.split('/').at(-1) ?? '';
    if (name === late) await released;
    return { code: 0, msg: 'OK', data: answers[name] ?? null };
  };
  const deviceModel = { modelId: 'M1', modelName: '' };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: Server, useValue: { get: ask, post: ask, postForm: ask, postParts: ask } },
      { provide: MessageService, useValue: { loadingWhile: (waited: unknown) => waited } },
      {
        provide: KlSelectorService,
        useValue: {
          createDeviceSelector: async () => ({ deviceModel, serials: 'S1', deviceCodes: '' }),
        },
      },
    ],
  });
  const form = TestBed.runInInjectionContext(open);
  const settle = async () => {
    await new Promise((resolve) => setTimeout(resolve));
    TestBed.tick();
  };
  await settle();
  await settle();
  enter(form.form, entered);

  let isReady = false;
  const ready = TestBed.inject(FormCheck)
    .isComplete(form.form)
    .then((is) => (isReady = is));
  await settle();
  expect(isReady).toBe(entered.warrantyName !== undefined);
  release();
  await ready;
  expect(isReady).toBe(true);
  expect(form.values).toMatchObject(expected);
});
