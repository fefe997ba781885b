import { FormValidators } from '../core/forms/form-validators';
import type { WareApplyDto } from './ware-apply';
import { WareApplyDraft } from './ware-apply-draft';

const prepared: Partial<WareApplyDto> = {
  workId: '90001',
  receiveDepotId: '31',
  receiveDepotName: '杭州城东服务站',
  receiver: '1001',
  receiverName: '李伟',
  receiverPhone: '13800000001',
  receiveAddress: '庆春东路 66 号',
  receiveDistrict: '330102',
  receiveDistrictName: '浙江省杭州市上城区',
};
const wares = ['读卡器', '清洁片'].map((wareName, index) => ({
  wareName,
  code: `WL-${index}`,
  wareId: `${7000 + index}`,
  qty: 9,
}));

it('names what is missing in a fixed order, one thing at a time', () => {
  const empty = new WareApplyDraft({}, wares);
  const { controls } = empty.form;
  const failure = () => FormValidators.getErrorExplain(empty.form) ?? empty.wareFailure();
  const steps: [text: string, mend: () => void][] = [
    ['收货库房:为必填项', () => controls.receiveDepot.setValue({ id: '31', name: '库房' })],
    ['收货地址:为必填项', () => controls.receiveAddress.setValue('x'.repeat(101))],
    ['收货地址:长度需小于等于100', () => controls.receiveAddress.setValue('庆春东路')],
    [
      '收货人:为必填项',
      () => controls.receiver.setValue({ userId: '1', userName: '李'.repeat(51) }),
    ],
    [
      '收货人:长度需小于等于50',
      () => controls.receiver.setValue({ userId: '1001', userName: '李伟' }),
    ],
    ['收货人联系电话:为必填项', () => controls.receiverPhone.setValue('12345')],
    ['收货人联系电话:无效固话或手机', () => controls.receiverPhone.setValue('1'.repeat(21))],
    ['收货人联系电话:长度需小于等于20', () => controls.receiverPhone.setValue('0571-86001031')],
    [
      '行政区划:为必填项',
      () => controls.receiveDistrict.setValue({ areaCode: '330102', locate: '上城区' }),
    ],
    ['申请的物料清单不能为空！', () => empty.setWareNumber(2, 1)],
    [
      '申请的物料明细中存在申请数量大于1的，此时申请理由必填！',
      () => controls.requestNote.setValue('   '),
    ],
    [
      '申请的物料明细中存在申请数量大于1的，此时申请理由必填！',
      () => controls.requestNote.setValue('坏'),
    ],
  ];
  for (const [text, mend] of steps) {
    expect(failure()).toBe(text);
    mend();
  }
  expect(failure()).toBeUndefined();
});

it('a new request starts with nothing chosen, a changed one with its lines', () => {
  const draft = new WareApplyDraft(prepared, wares);
  expect(draft.checkNum()).toBe(0);
  draft.setWareNumber(2, 0);
  draft.setWareNumber(3, 1);
  expect(draft.checkNum()).toBe(5);

  const changed = new WareApplyDraft({ ...prepared, id: '7' }, wares, [{ ...wares[1], qty: 4 }]);
  expect(changed.editedApply()).toEqual({
    id: '7',
    receiveDepotId: '31',
    requestNote: '',
    receiver: '1001',
    receiverName: '李伟',
    receiverPhone: '13800000001',
    receiveAddress: '庆春东路 66 号',
    receiveDistrict: '330102',
    wareApplyDetailDtoList: [{ ...wares[1], qty: 4 }],
  });
});

it('wares without a number are told apart by their names', () => {
  const unnumbered = wares.map((ware) => ({ ...ware, code: undefined }));
  const changed = new WareApplyDraft(prepared, unnumbered, [{ ...unnumbered[1], qty: 4 }]);
  expect(changed.wares()?.map(({ qty }) => qty)).toEqual([0, 4]);
});

it('what the user enters while a depot is loading stays', () => {
  const draft = new WareApplyDraft(prepared, wares);
  const { receiverPhone, receiveAddress, requestNote } = draft.form.controls;
  receiverPhone.markAsDirty();
  requestNote.markAsDirty();
  draft.setDepot({ id: '32', name: '杭州滨江服务站' });
  receiveAddress.setValue('江南大道 1 号');
  receiveAddress.markAsDirty();
  draft.setWareNumber(3, 1);
  draft.setPlace({ contactId: '1008', contactName: '刘洋', contactPhone: '1', address: '2' });
  draft.setWares(wares);
  expect(draft.editedApply()).toMatchObject({
    receiveDepotId: '32',
    receiverName: '刘洋',
    receiverPhone: '1',
    receiveAddress: '江南大道 1 号',
    wareApplyDetailDtoList: [{ qty: 1 }, { qty: 3 }],
  });
  expect(Object.keys(draft.entries()?.fields ?? {})).toEqual([
    'receiveDepot',
    'requestNote',
    'receiveAddress',
  ]);
});

it('a request that was kept has what the user entered, and otherwise what the server tells by now', () => {
  const kept = new WareApplyDraft(prepared, wares);
  expect(kept.entries()).toBeUndefined();
  kept.setWareNumber(2, 1);
  const now = wares.map((ware) => ({ ...ware, depotBalance: 0 }));
  const draft = new WareApplyDraft({ ...prepared, receiveAddress: '天城路 1 号' }, now);
  draft.restore(kept.entries() ?? { fields: {}, numbers: [] });
  expect(draft.editedApply()).toMatchObject({ receiveAddress: '天城路 1 号', receiver: '1001' });
  expect(draft.wares()).toEqual([
    { ...now[0], qty: 0 },
    { ...now[1], qty: 2 },
  ]);
});
