import { newCaseFields, type CaseChange, type CaseField } from './case-fields';
import { newCaseChecks, newCaseFailure, toCaseAddRequest } from './new-case';

function filled(entered: CaseChange = {}) {
  const form = newCaseFields(newCaseChecks);
  form.patchValue({
    workType: 'PM',
    ifBook: 'N',
    faultTime: '2027-01-05 09:00',
    planGoTime: '2027-01-05 10:00',
    planArriveTime: '2027-01-05 11:00',
    traffic: 'A',
    softUpdate: 'N',
    ...entered,
  });
  return form.getRawValue();
}

it.each<[CaseChange, CaseField | undefined, string?]>([
  [{}, undefined],
  [{ workType: '维护' }, 'workSubType', '【维护】类型CASE子类:为必填项'],
  [{ serials: 'A'.repeat(30) }, undefined],
  [{ serials: `KV1,${'中'.repeat(16)}` }, 'serials', `制造号[${'中'.repeat(16)}]:长度(当前32)`],
  [{ ifBook: 'Y' }, 'bookTime', '预约时间:为必填项'],
  [{ faultTime: null, planGoTime: null }, 'faultTime', '故障时间:为必填项'],
  [{ planArriveTime: '2027-01-05 10:00' }, 'planArriveTime', '不能等于【预计出发时间】'],
  [{ planArriveTime: '2027-01-05 09:59' }, 'planGoTime', '不能大于【预计到达时间】'],
  // On the spot there is no way: only the arrival counts.
  [{ traffic: 'H', planArriveTime: '2027-01-05 09:59' }, 'signTime', '实际到达时间:为必填项'],
  [{ traffic: 'H', planGoTime: null, signTime: '2027-01-05 10:00' }, undefined],
  [{ traffic: 'B' }, 'trafficNote', '交通说明:为必填项'],
  [{ softUpdate: 'Y', softVersion: '' }, 'softVersion', '请选择相应的软件升级版本'],
])('%o: %s', (entered, field, text = '') => {
  const failure = newCaseFailure(filled(entered));
  expect(failure?.field).toBe(field);
  expect(failure?.text ?? '').toContain(text);
});

it('names each engineer once, the own one first', () => {
  const own = { engineerId: '1', engineerName: '李伟' };
  const others = { engineers: '2,1,3', engineerNames: '王芳,李伟,赵磊' };
  const named = (entered: CaseChange) => toCaseAddRequest(filled(entered));
  expect(named({ ...own, ...others })).toMatchObject({
    engineers: '1,2,3',
    engineerNames: '李伟,王芳,赵磊',
  });
  expect(named(own)).toMatchObject({ engineers: '1', engineerNames: '李伟' });
  expect(named({ ...others, engineers: '2', engineerNames: '王芳' }).engineers).toBe('2');
});

it('sends what was never entered as null, and nothing of the form alone', () => {
  const request = toCaseAddRequest(filled({ signTime: '2027-01-05 10:00', bankName: '海川' }));
  expect(Object.keys(request)).toHaveLength(32);
  expect(request).toMatchObject({
    bookTime: null,
    actualArriveTime: '2027-01-05 10:00',
    inspectionRequired: '否',
  });
});
