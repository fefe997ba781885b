import { FormValidators } from '../core/forms/form-validators';
import { areaPath } from '../shared/pickers/area/area';
import { corpForm } from './corp-form';
import { verifyBody } from './verify-body';

const entered = {
  corpName: '杭州城东机电维修服务部',
  shortName: '城东机电',
  region: '浙江省杭州市',
  address: '新塘路 19 号',
  telephone: '0571-86553210',
  industry: 'O81',
  business: '维修',
  staffQty: 2,
  regUserName: '陈建国',
};

function failure(isNew: boolean, changes: object): string | undefined {
  const form = corpForm({ isNew });
  form.patchValue({ ...entered, ...changes });
  return FormValidators.getErrorExplain(form);
}

it('names the first thing that is wrong, and asks less of an old record', () => {
  for (const [changes, ofNew, ofOld = ofNew] of [
    [{}, undefined],
    [{ corpName: '', telephone: '' }, '请输入公司全称！'],
    [{ corpName: 'x'.repeat(101) }, '公司全称不能超过100字符！'],
    [{ shortName: '城东机电维修服务部' }, '公司简称不能超过8字符！'],
    [{ region: '', address: '' }, '请选择注册地区！'],
    [{ telephone: '138 0000 0000' }, '联系电话格式不正确！'],
    [{ telephone: '0571-86553210-12' }, undefined],
    [{ telephone: '13800000000' }, undefined],
    [{ website: 'localhost' }, '官方网址格式不正确！'],
    [{ website: 'https://www.example.com/a?b=c' }, undefined],
    [{ website: `www.${'a'.repeat(100)}.com` }, '官方网址不能超过100字符！'],
    [{ address: '', industry: null }, '请输入详细地址！', null],
    [{ industry: null, staffQty: null }, '请选择所属行业！', null],
    [{ regUserName: '' }, '请输入您的真实姓名！', null],
  ] as const) {
    expect([failure(true, changes), failure(false, changes)]).toEqual([ofNew, ofOld ?? undefined]);
  }
});

// The search for a flaw must not grow with each dot: the app would stand still.
it('a web address that is none is found out at once', () => {
  expect(failure(true, { website: `${'a.'.repeat(49)}中` })).toBe('官方网址格式不正确！');
  expect(failure(true, { website: `${'a.'.repeat(50_000)}中` })).toBe('官方网址不能超过100字符！');
});

it('a credit code reaches the server as a number with all its digits', () => {
  for (const [creditCode, sent] of [
    ['911101080123456789', '911101080123456789'],
    ['00911101080123456789', '911101080123456789'],
    ['0', '0'],
  ]) {
    const cityInfo = areaPath([undefined, { value: '3301', label: '' }]);
    // Whatever the other texts hold, they stay texts.
    const larName = `"creditCode":"${creditCode}"`;
    const proof = { larName, larIdCard: '33010219800101123X', licenseFileId: '17' };
    const body = verifyBody('5', { ...entered, ...proof, cityInfo, creditCode });
    expect(body).toContain(`"city":"3301","address":"新塘路 19 号","creditCode":${sent},`);
    expect(JSON.parse(body).larName).toBe(larName);
  }
});
