import { above, atTop, branchQuery, found, inBranch, inCustomer } from './branch-tree';

const bank = { customId: '201', customCorp: '1', customCorpName: '东海银行' };
const own = { customId: 0, customCorp: '3', customCorpName: '恒信服务' };
const head = { branchId: '401', branchName: '城东支行' };
const site = { branchId: '411', branchName: '彭埠支行' };

it('each level asks for what stands right below it', () => {
  const customer = inCustomer(atTop(), bank);
  const ofBank = { customId: '201', customCorp: '1', enabled: 'Y' };
  expect(branchQuery(customer)).toEqual({ ...ofBank, upperBranchId: 0 });
  const below = inBranch(inBranch(customer, head), site);
  expect(branchQuery(below)).toEqual({ ...ofBank, upperBranchId: '411' });
  expect(branchQuery(above(below))).toEqual({ ...ofBank, upperBranchId: '401' });
  expect(above(above(below))).toEqual(customer);
  expect(above(customer)).toEqual(atTop());
  expect(inCustomer(atTop(), own).nodeRouterArray[0].code).toBe('3');
});

it('the way back from a branch of a lone customer forgets that branch', () => {
  const opened = inBranch(atTop(), head, bank.customId);
  expect(branchQuery(opened)).toMatchObject({ customId: '201', upperBranchId: '401' });
  const back = above(opened);
  expect(back).toEqual(atTop());
  expect(branchQuery(inCustomer(back, bank))).toMatchObject({ upperBranchId: 0 });
});

it('what was searched for goes with each step below', () => {
  const opened = inBranch(found('银行'), head);
  expect(branchQuery(opened)).toMatchObject({ matchFilter: '银行', upperBranchId: '401' });
  expect(above(opened)).toEqual(atTop('银行'));
});
