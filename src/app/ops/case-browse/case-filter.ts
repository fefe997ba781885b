import { FormControl, FormGroup } from '@angular/forms';
import { firstFailure } from '../../core/forms/first-failure';
import { text } from '../../core/forms/form-fields';
import { Utils } from '../../core/texts/utils';
import { criteriaOf } from '../../shared/filter/criteria';
import type { CaseQuery } from '../frame/case-record';

/** What the user narrows a list of CASEs to; at first those of today. */
export function newCaseFilter() {
  return new FormGroup({
    serviceBranch: text(),
    serviceBranchName: text(),
    /** "Y" or "N", as the next but one. */
    isQueryLower: text(),
    workStatus: text(),
    isSetMonitor: text(),
    /** "yyyy-MM-dd" */
    createDateStart: new FormControl<string | null>(Utils.getYMD()),
    createDateEnd: new FormControl<string | null>(Utils.getYMD()),
    areaCode: text(),
    engineerName: text(),
    workCode: text(),
    workType: text(),
    workSubType: text(),
    customId: text(),
    customName: text(),
    deviceModel: text(),
    serial: text(),
    serviceRequest: text(),
  });
}

export type CaseFilter = Record<keyof ReturnType<typeof newCaseFilter>['controls'], string | null>;

export function getCaseFilterParams(filter: CaseFilter): CaseQuery {
  const { serviceBranchName: _branch, customName: _custom, engineerName, ...fields } = filter;
  return criteriaOf({ ...fields, engineer: engineerName });
}

/** Why the server can't be asked for this, if so. */
export function filterFailure(filter: CaseFilter): string | undefined {
  const { workCode, createDateStart: start, createDateEnd: end } = filter;
  return firstFailure([
    () => !!start && !!end && end < start && '建立结束日期不能早于建立起始日期',
    () => !workCode && !start && 'CASE编号为空时建立起始日期不能为空',
    () => !workCode && !end && 'CASE编号为空时建立结束日期不能为空',
    () =>
      !!start &&
      !!end &&
      end >= Utils.addDate(start, 'month', 3).slice(0, 10) &&
      '手机端数据查询时间范围有限制，您选择的日期范围超过三个月，请重新选择',
  ]);
}
