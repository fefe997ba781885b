import type { WorkDetail } from '../work-record';
import { hasPictures } from './stored-finish';

const group = { configId: '1', groupName: '', minNum: 1, maxNum: 3, description: '' };

it.each([
  ['they have arrived', ['4', '5'], '1', true],
  ['one is missing', ['4'], '1', false],
  ['one that was deleted is still there', ['4', '5', '6'], '1', false],
  ['the signature is missing', ['4', '5'], '3', false],
])('tells whether an order has the pictures that were sent: %s', (_, fileList, status, has) => {
  const work = { signatureStatus: status, fileGroupList: [{ ...group, fileList }] } as WorkDetail;
  const files = { files: '', fileList: [], fileConfigListMap: { group1: ['5', '4'] } };
  const signature = { signatureStatus: '1', signatureDescription: '', signatureBase64: '' };
  expect(hasPictures(work, { ...files, ...signature, filesStatus: 1 })).toBe(has);
});
