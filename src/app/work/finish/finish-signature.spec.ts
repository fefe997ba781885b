import { TestBed } from '@angular/core/testing';
import { Overlays } from '../../core/pages/overlays';
import type { WorkDetail } from '../work-record';
import { FinishSignature } from './finish-signature';
import { SignatureService } from './signature.service';

const cache: Record<string, string | undefined> = { '138': 'cached', '139': 'other' };
const cached = {
  getSignatureImg: (phone: string) => cache[phone] ?? '',
  refreshSignature: vi.fn(),
};
const pad = vi.fn();
let contactPhone: string;

function create(): FinishSignature {
  cached.refreshSignature.mockClear();
  contactPhone = '138';
  TestBed.configureTestingModule({
    providers: [
      { provide: SignatureService, useValue: cached },
      { provide: Overlays, useValue: { openModal: pad } },
    ],
  });
  return TestBed.runInInjectionContext(
    () => new FinishSignature({ contactPhone: () => contactPhone, requireSign: () => false }),
  );
}

const result = (image: string, isDrew: boolean, status = '1') => ({
  signatureStatus: status,
  signatureBase64Img: image,
  signatureDescription: status === '1' ? '' : '客户不在',
  isDrew,
});

function stored(signatureStatus: string, signature = '0'): WorkDetail {
  return { signatureStatus, signature, signatureDescription: '客户不在' } as WorkDetail;
}

it('a contact who has signed here lately need not sign again', () => {
  const signature = create();
  signature.open();
  expect(signature.toRecord()).toMatchObject({ signatureStatus: '1', signatureBase64: 'cached' });
  signature.keepForNextTime();
  expect(cached.refreshSignature).not.toHaveBeenCalled();
});

it('another contact never signs with the signature of the first', async () => {
  const signature = create();
  signature.open();
  contactPhone = '137';
  signature.phoneChange();
  expect(signature.toRecord()).toMatchObject({ signatureStatus: null, signatureBase64: '' });
  contactPhone = '139';
  signature.phoneChange();
  expect(signature.image()).toBe('other');
  pad.mockResolvedValueOnce(result('', false, '2'));
  await signature.presentModal();
  contactPhone = '138';
  signature.phoneChange();
  expect(signature.statusName()).toBe('无签名');
});

it('a signature that is due comes from the contact who stands in the form', () => {
  const signature = create();
  signature.open(stored('3'));
  expect(signature.toRecord()).toMatchObject({ signatureStatus: '1', signatureBase64: 'cached' });
  contactPhone = '137';
  signature.phoneChange();
  expect(signature.toRecord()).toMatchObject({
    signatureStatus: '3',
    signatureDescription: '客户不在',
    signatureBase64: '',
  });
});

it.each([
  ['an order', undefined],
  ['a finished order whose signature is due', stored('3')],
])('once the earlier signature was taken out, %s needs a decision', async (_, finished) => {
  const signature = create();
  signature.open(finished);
  pad.mockResolvedValueOnce(result('', false, ''));
  await signature.presentModal();
  expect(signature.toRecord()).toMatchObject({ signatureStatus: '', signatureBase64: '' });
  expect(signature.form.controls.status.errors?.['explain']).toBe('客户签名:为必填项');
});

it.each([
  ['a new signature is kept', '137', true, [['137', 'drawn', false]]],
  ['one drawn over the old takes its place', '138', true, [['138', 'drawn', true]]],
  ['the old one confirmed stays', '138', false, []],
  ['without a phone number nothing is kept', '', true, []],
])('%s', async (_, phone, isDrew, kept) => {
  const signature = create();
  contactPhone = phone;
  signature.open();
  pad.mockResolvedValueOnce(result('drawn', isDrew));
  await signature.presentModal();
  signature.keepForNextTime();
  expect(cached.refreshSignature.mock.calls).toEqual(kept);
});

it.each([
  ['signed', stored('1', '55'), { signatureStatus: '1', signature: '55', signatureBase64: '' }],
  ['refused', stored('2'), { signatureStatus: '2', signatureDescription: '客户不在' }],
  [
    'due, and given here lately',
    stored('3'),
    { signatureStatus: '1', signatureBase64: 'cached', signatureDescription: '' },
  ],
])('a finished order whose signature is %s', (_, work, record) => {
  const signature = create();
  signature.open(work);
  expect(signature.toRecord()).toMatchObject(record);
});

it('only a signature that is due or not on record can be given later', async () => {
  const signature = create();
  contactPhone = '137';
  signature.open(stored('3'));
  expect(signature.statusName()).toBe('');
  pad.mockResolvedValueOnce(result('', false, '2'));
  await signature.presentModal();
  expect(pad.mock.lastCall?.[1]).toMatchObject({
    isForEdit: true,
    enabled: true,
    signatureDescriptionBefore: '补签描述：客户不在',
  });
  expect(signature.toRecord()).toMatchObject({ signature: 0, signatureStatus: '2' });

  signature.open(stored('2'));
  pad.mockResolvedValueOnce(undefined);
  await signature.presentModal();
  expect(pad.mock.lastCall?.[1]).toMatchObject({
    enabled: false,
    signatureDescriptionBefore: '无签名描述：客户不在',
  });
  expect(signature.toRecord()).toMatchObject({ signature: '0', signatureStatus: '2' });

  signature.open(stored(''));
  pad.mockResolvedValueOnce(result('', false, '3'));
  await signature.presentModal();
  expect(pad.mock.lastCall?.[1]).toMatchObject({ isForEdit: false, enabled: true });
  expect(signature.statusName()).toBe('补签');
  pad.mockResolvedValueOnce(result('drawn', true));
  await signature.presentModal();
  expect(signature.toRecord()).toMatchObject({ signatureStatus: '1', signatureBase64: 'drawn' });
});

it('an excuse that was given before the phone ended the app outlives another phone number', () => {
  const signature = create();
  signature.open();
  signature.form.setValue({ status: '2', description: '客户不在', image: '' });
  signature.restored();
  contactPhone = '139';
  signature.phoneChange();
  expect(signature.statusName()).toBe('无签名');
});
