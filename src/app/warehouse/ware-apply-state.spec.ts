import { WmsRight } from '../core/session/right-codes';
import { WareApplyStatus, type WareApplyDto } from './ware-apply';
import { getWareApplyFilterParams, newWareApplyFilter } from './ware-apply-filter';
import { mayCancel, mayEdit, mayReceive, tabsOf } from './ware-apply-state';

const { REQUEST_WAIT_APPROVE, REQUEST_APPROVED, REQUEST_NOT_APPROVED, REQUEST_CANCEL } =
  WareApplyStatus;
const { CONSIGN_WAIT_CONSIGN, CONSIGN_CONSIGNED } = WareApplyStatus;

const requester = { userId: '1001', can: () => true };
const colleague = { ...requester, userId: '1002' };
const powerless = { ...requester, can: () => false };

function apply(requestStatus: number | string, consignStatus: number, thirdParty = 0) {
  const people = { requester: '1001', receiver: '1001' };
  return { ...people, requestStatus, consignStatus, thirdPartyApproveStatus: thirdParty };
}

const cases: [
  name: string,
  apply: Partial<WareApplyDto>,
  tabs: string,
  cancel: boolean,
  edit: boolean,
][] = [
  ['waits', apply(REQUEST_WAIT_APPROVE, CONSIGN_WAIT_CONSIGN), '申请明细', true, false],
  [
    'was refused',
    apply(REQUEST_NOT_APPROVED, CONSIGN_WAIT_CONSIGN),
    '申请明细 审核信息',
    true,
    true,
  ],
  ['was refused, as text', apply('2', CONSIGN_WAIT_CONSIGN), '申请明细 审核信息', true, true],
  [
    'was refused after the shipping',
    apply(REQUEST_NOT_APPROVED, CONSIGN_CONSIGNED),
    '申请明细 审核信息 发货信息',
    false,
    true,
  ],
  [
    'has been sent',
    apply(REQUEST_APPROVED, CONSIGN_CONSIGNED, 1),
    '申请明细 审核信息 发货信息 签收明细',
    false,
    false,
  ],
  ['was withdrawn', apply(REQUEST_CANCEL, CONSIGN_WAIT_CONSIGN), '申请明细 审核信息', false, false],
];

for (const [name, one, tabs, cancel, edit] of cases) {
  it(`a request that ${name} offers what is still possible, to its requester alone`, () => {
    const dto = one as WareApplyDto;
    expect(
      tabsOf(dto)
        .map((tab) => tab.name)
        .join(' '),
    ).toBe(tabs);
    expect([mayCancel(dto, requester), mayEdit(dto, requester)]).toEqual([cancel, edit]);
    for (const other of [colleague, powerless]) {
      expect([mayCancel(dto, other), mayEdit(dto, other)]).toEqual([false, false]);
    }
  });
}

it('only the receiver signs, once, for what was sent', () => {
  const dto = apply(REQUEST_APPROVED, CONSIGN_CONSIGNED, 1) as WareApplyDto;
  const ware = { id: '1', wareName: '读卡器', qty: 1 };
  const receiver = { ...requester, can: (right: string) => right === WmsRight.WARE_APPLY_RECEIVE };
  expect(mayReceive(ware, dto, receiver)).toBe(true);
  expect(mayReceive({ ...ware, signed: 'Y' }, dto, receiver)).toBe(false);
  expect(mayReceive({ ...ware, qty: 0 }, dto, receiver)).toBe(false);
  expect(mayReceive(ware, dto, colleague)).toBe(false);
  expect(mayReceive(ware, dto, powerless)).toBe(false);
});

it('a filter sends what was entered, also an emptied text and the number 0', () => {
  const filter = newWareApplyFilter();
  expect(getWareApplyFilterParams(filter)).toEqual({});
  filter.patchValue({
    workCode: '',
    requestStatus: REQUEST_WAIT_APPROVE,
    demander: { demanderCorp: 0, demanderCorpName: '全部' },
  });
  expect(getWareApplyFilterParams(filter)).toEqual({
    workCode: '',
    requestStatus: 0,
    demanderCorp: 0,
  });
});
