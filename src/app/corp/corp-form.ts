import { FormBuilder } from '@angular/forms';
import { FormValidators } from '../core/forms/form-validators';
import { areaPath } from '../shared/pickers/area/area';

const { atMost, matches, rule } = FormValidators;

/** A landline with its area code and perhaps an extension, or a mobile number. */
const phoneNumber = /^((0\d{2,3}-\d{7,8}(-\d{1,5})?)|(1\d{10}))$/;
/** The length is checked first, to spare the search through a long text. */
const webAddress = /^(?=.{0,100}$)(?:https?:\/\/)?[\w.-]+\.[\w.-]+[\w\-._~:/?#[\]@!$&'*+,;=]+$/;

/**
 * What is registered of a corporation, in the order in which a submit names what is wrong.
 * A new one has to tell all of it; the record of an old one may lack some.
 */
export function corpForm({ isNew }: { isNew: boolean }) {
  const needed = (explain: string) => (isNew ? [rule(explain)] : []);
  return new FormBuilder().nonNullable.group({
    /** The file id of a new logo; empty while the stored one stays. */
    logoImg: '',
    corpName: ['', [rule('请输入公司全称！'), atMost(100, '公司全称不能超过100字符！')]],
    shortName: ['', [rule('请输入公司简称！'), atMost(8, '公司简称不能超过8字符！')]],
    /** The names of the area, and the area itself. */
    region: ['', rule('请选择注册地区！')],
    cityInfo: areaPath([]),
    address: ['', [...needed('请输入详细地址！'), atMost(100, '详细地址不能超过100字符！')]],
    telephone: ['', [...needed('请输入联系电话！'), matches(phoneNumber, '联系电话格式不正确！')]],
    industry: [null as string | null, needed('请选择所属行业！')],
    business: ['', [...needed('请输入主营业务！'), atMost(100, '主营业务不能超过100字符！')]],
    staffQty: [null as number | null, needed('请选择人员规模！')],
    website: [
      '',
      [matches(webAddress, '官方网址格式不正确！'), atMost(100, '官方网址不能超过100字符！')],
    ],
    /** The real name of the user who registers the corporation. */
    regUserName: [
      '',
      [...needed('请输入您的真实姓名！'), atMost(10, '真实姓名不能超过10个字符！')],
    ],
  });
}

export type CorpForm = ReturnType<typeof corpForm>;

/** What both forms send; the codes of the area differ. */
export function enteredCorp(form: CorpForm) {
  const { region: _names, cityInfo: _area, regUserName: _user, ...entered } = form.getRawValue();
  return { ...entered, logoImg: entered.logoImg || undefined };
}
