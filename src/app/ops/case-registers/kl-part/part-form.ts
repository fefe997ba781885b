import { FormGroup, type FormControl, type ValidatorFn } from '@angular/forms';
import { choice, text } from '../../../core/forms/form-fields';
import { FormValidators } from '../../../core/forms/form-validators';
import { localDate } from '../../../core/texts/utils';
import { FROM_DEPOT, ReplaceType, StoreStatus } from './part-replace';
import {
  fitsPart,
  hasStockQuery,
  isRetrofit,
  removesPart,
  type PartField,
  type PartValues,
} from './part-values';

const { getLengthByte, maxLengthByByte, required, rule } = FormValidators;

type Condition = (values: Partial<PartValues>) => boolean;

const isFromDepot: Condition = (values) =>
  fitsPart(values) && !isRetrofit(values) && values.replaceSource === FROM_DEPOT;
const isFromStock: Condition = (values) => isFromDepot(values) && hasStockQuery(values);

/** A value that is needed under a condition alone. */
function needed(label: string, condition: Condition): ValidatorFn {
  return rule<unknown, PartValues>(
    `${label}:为必填项`,
    (value, values) => condition(values) && (value === null || value === undefined || value === ''),
  );
}

/** Runs the checks under a condition alone. */
function when(condition: Condition, ...checks: ValidatorFn[]): ValidatorFn[] {
  return checks.map(
    (check) => (control) =>
      condition((control.parent?.getRawValue() ?? {}) as Partial<PartValues>)
        ? check(control)
        : null,
  );
}

/** Names the length that a text has. */
function atMost(bytes: number, label: string): ValidatorFn {
  return rule<string | null>(
    (text) => `${label}:长度(当前${getLengthByte(text)})需小于等于${bytes}`,
    (text) => getLengthByte(text) > bytes,
  );
}

/** Of several checks that fail, the last one speaks. */
function code(label: string): ValidatorFn[] {
  return [
    atMost(50, label),
    rule<string | null>(`${label}:只能由字母/数字组成，不能有汉字`, (text) =>
      /[\u0100-\uffff]/.test(text ?? ''),
    ),
  ];
}

/**
 * The controls stand in the order in which a submit names what is wrong. `now` is the server's clock.
 */
export function newPartForm(
  partTypeOf: (values: Partial<PartValues>) => string | undefined,
  now: () => string,
) {
  const isAsked: Condition = (values) => fitsPart(values) && !!partTypeOf(values);
  return new FormGroup({
    partReplaceId: text(),
    serverTime: text(),
    workCode: text(required('CASE编号')),
    workTypeAllName: text(rule('CASE类型:不能为空')),
    serviceBranch: text(required('CASE服务站')),
    deviceModel: text(required('机器型号')),
    serial: text(required('机器制造号')),
    engineerId: text(needed('工程师', hasStockQuery)),
    replaceType: choice<number>(required('备件更换类型')),
    partCode: text(required('备件名称')),
    partName: text(),
    replaceTime: text(
      required('更换时间'),
      rule<string | null, PartValues>(
        () => `备件更换时间:不能超过当前时间[${now()}]`,
        // A note that is too long is told first.
        (time, { replaceDesc }) =>
          !!time && getLengthByte(replaceDesc) <= 200 && localDate(time) > localDate(now()),
      ),
    ),
    replaceDesc: text(maxLengthByByte(200, '备注')),
    isLeftBank: choice<number>(
      needed('换下备件留置给银行', (values) => isRetrofit(values) && !fitsPart(values)),
    ),
    aloneUpConfirmResult: text(
      needed('硬件只换上不换下', (values) => !isRetrofit(values) && !removesPart(values)),
    ),
    downDepot: text(needed('换下备件带回库房', removesPart)),
    oldPartId: text(...when(removesPart, atMost(50, '换下备件编号'))),
    oldBarCode: text(...when(removesPart, ...code('换下备件条形码'))),
    replaceSource: choice<number>(needed('换上备件更换来源', fitsPart)),
    storeStatus: choice<number>(needed('换上备件存放状态', isFromStock)),
    carNo: text(
      needed('车牌号', (values) => {
        return isFromStock(values) && values.storeStatus === StoreStatus.CAR;
      }),
    ),
    upDepot: text(needed('换上备件来源库房', isFromDepot)),
    status: text(needed('换上备件状态', fitsPart)),
    selectNewPart: text(),
    newPartId: text(...when(fitsPart, atMost(50, '换上备件编号'))),
    selectNewBarCode: text(),
    newBarCode: text(
      ...when((values) => fitsPart(values) && !isRetrofit(values), ...code('换上备件条形码')),
    ),
    bar1codeReform: text(...when(isRetrofit, ...code('专用一维码'), required('专用一维码'))),
    quantity: choice<number | string>(
      rule('备件更换数量:必须为大于0的数字', (quantity) => !(Number(quantity) > 0)),
      required('备件更换数量'),
    ),
    isVendorPart: text(
      needed('是否厂商备件', (values) => isAsked(values) && values.replaceSource === FROM_DEPOT),
    ),
    isNeedReturn: text(
      needed('使用后是否需要厂商返还', (values) => isAsked(values) && values.isVendorPart === 'Y'),
    ),
    upPartId: text(
      rule<string | null, PartValues>(
        '硬件升级换上:请选择一个换下备件',
        (id, { replaceType, isVendorPart, aloneUpConfirmResult }) =>
          !id &&
          replaceType === ReplaceType.FITTED &&
          isVendorPart === 'Y' &&
          aloneUpConfirmResult !== 'Y',
      ),
    ),
    enablePriStockPart: text(),
    enablePriStockQuery: text(),
  } satisfies Record<PartField, FormControl>);
}

export type PartForm = ReturnType<typeof newPartForm>;
