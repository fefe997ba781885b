import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { MessageService } from '../../core/pages/message.service';
import { Server } from '../../core/server/server';
import { KlSelectorService } from '../frame/kl-selector.service';
import type { CaseChange } from './case-fields';
import type { CaseForm } from './case-form';
import { ChangedCaseForm } from './changed-case-form';
import { NewCaseForm } from './new-case-form';

const held = {
  ...{ serviceBranch: '36', customId: 'B01', bankCode: 'B01', bankName: '甬江银行' },
  ...{ deviceBranch: 'S1', deviceBranchName: '人民路支行', modelId: 'M1', serials: 'KV1' },
  ...{ softVersion: 'V1', spSoftVersion: 'SP1', bvSoftVersion: 'BV1', otherSoftVersion: 'X1' },
};
const bank = { bankCode: 'B02', bankName: '越州银行' };
const machines = { modelId: 'M1', serials: 'KV1' };
const noMachines = { modelId: null, serials: null };

const site = (form: CaseForm) => form.openDeviceBranchSelector();
const customer = (form: CaseForm) => form.openCustomSelector();

it.each<[string, new () => CaseForm, typeof site, object, CaseChange]>([
  [
    'another site has other machines, and shows its bank',
    NewCaseForm,
    site,
    { branchId: 'S2', branchName: '武林支行', ...bank },
    { ...noMachines, ...bank, customId: 'B01' },
  ],
  [
    'a site of the same name has the same machines',
    NewCaseForm,
    site,
    { branchId: 'S2', branchName: '人民路支行', ...bank },
    machines,
  ],
  [
    'the site of a stored CASE changes neither',
    ChangedCaseForm,
    site,
    { branchId: 'S2', branchName: '武林支行', ...bank },
    { ...machines, bankCode: 'B01' },
  ],
  [
    'another customer of a stored CASE has other sites, and versions but for one kind',
    ChangedCaseForm,
    customer,
    bank,
    {
      ...{ ...machines, customId: 'B02', deviceBranchName: null },
      ...{ softVersion: null, spSoftVersion: null, bvSoftVersion: 'BV1', otherSoftVersion: null },
    },
  ],
])('%s', async (_, Form, pick, picked, expected) => {
  const answer = async () => ({ code: 0, msg: '', data: null });
  const choose = async () => picked;
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      {
        provide: Server,
        useValue: { get: answer, post: answer, postForm: answer, postParts: answer },
      },
      { provide: MessageService, useValue: {} },
      {
        provide: KlSelectorService,
        useValue: { createDeviceBranchSelector: choose, createCustomSubSelector: choose },
      },
    ],
  });
  const form = TestBed.runInInjectionContext(() => new Form());
  form.form.patchValue(held);
  await pick(form);
  expect(form.values).toMatchObject(expected);
});
