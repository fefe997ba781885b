import { FormValidators } from '../../core/forms/form-validators';
import { fillIn } from '../../shared/forms/preset';
import type { AtmCase } from '../frame/case-record';
import { newCaseFields, type CaseChange } from './case-fields';
import {
  changedCaseChecks,
  changedCaseFailure,
  changeToExplain,
  fieldsOf,
  toCaseModRequest,
} from './changed-case';

const work: AtmCase = {
  workTypeName: 'PM',
  customId: 'AAA330100',
  deviceBranchName: '武林支行',
  deviceCode: 'A5701001',
  caseBelongCreateTime: '2027-01-05 10:00:00',
  planArriveTime: '2027-01-05 11:00',
  goTime: '0000-00-00 00:00',
  signTime: '0000-00-00 00:00',
  traffic: 'A',
  softUpdate: 'N',
  serviceRequest: 'PM、巡检',
};

function formOf(entered: CaseChange = {}, changed: AtmCase = {}) {
  const form = newCaseFields(changedCaseChecks);
  fillIn(form, fieldsOf({ ...work, ...changed }, '2027-01-05 12:00'));
  form.patchValue(entered);
  for (const control of Object.values(form.controls)) control.updateValueAndValidity();
  return form;
}

it('leaves a CASE as it is until something is changed, also its missing arrival', () => {
  const form = formOf();
  const values = form.getRawValue();
  expect(changeToExplain(values, work)).toBeUndefined();
  expect(changedCaseFailure(values, work)).toBeUndefined();
  expect(FormValidators.getErrorExplain(form)).toBeUndefined();
  const request = toCaseModRequest(values, work, 'YC1');
  expect(Object.keys(request)).toHaveLength(32);
  expect(request).toMatchObject({
    workCode: 'YC1',
    signTime: null,
    faultTime: '2027-01-05 12:00',
    goTime: '2027-01-05 12:00',
  });
});

it.each<[CaseChange, string | undefined]>([
  [{ deviceBranchName: null, serviceRequest: '卡钞' }, '网点名称已修改，请输入修改原因'],
  [{ planGoTime: '2027-01-05 10:01' }, '预计出发时间已修改，请输入修改原因'],
  [{ planArriveTime: '2027-01-05 11:01' }, '预计到达时间已修改，请输入修改原因'],
  [{ serviceRequest: null }, '报修内容已修改，请输入修改原因'],
  [{ engineers: '1', faultTime: '2027-01-04 10:00', serials: 'KV1' }, undefined],
  [{ planGoTime: '2027-01-05 11:01', modNote: ' ' }, '【预计出发时间】不能大于【预计到达时间】'],
  [{ planGoTime: '2027-01-05 11:00', modNote: '改期' }, undefined],
  [
    { goTime: '2027-01-05 12:01', signTime: '2027-01-05 12:00' },
    '【实际出发时间】不能大于【实际到达时间】',
  ],
  [{ goTime: '2027-01-05 12:01', signTime: '2027-01-05 12:00', traffic: 'H' }, undefined],
  [{ softUpdate: 'Y' }, '您修改的CASE有软件升级，请选择相应的软件升级版本'],
])('%o: %s', (entered, text) => {
  expect(changedCaseFailure(formOf(entered).getRawValue(), work)?.text).toBe(text);
});

it.each<[CaseChange, string | undefined]>([
  [{ workType: '维护' }, '子类:为必填项'],
  [{ traffic: 'B' }, '交通说明:为必填项'],
  [{ goTime: null }, '实际出发时间:为必填项'],
  [{ goTime: null, traffic: 'H' }, undefined],
  [{ trafficNote: '中'.repeat(26) }, '交通说明:长度需小于等于50'],
])('%o in the form: %s', (entered, text) => {
  const failure = FormValidators.getErrorExplain(formOf(entered));
  if (text) expect(failure).toContain(text);
  else expect(failure).toBeUndefined();
});
