/*
 * Seeds the extra fields that corporations put on their work forms. `field` builds a field without
 * an owner, `form` stamps a corporation and a form type on a group of them, and the groups are
 * spread into one flat table. `namedFields` in entered-work.ts looks a name up by `fieldId` alone,
 * so an id must stay unique across corporations and forms.
 */
import {
  CustomFormType,
  FieldType,
  type CustomField,
} from '../../src/app/shared/custom-fields/custom-field.ts';
import { records } from '../records.ts';

/** Which corporation asks for it, and on which form. */
export interface CorpCustomField extends CustomField {
  corpId: string;
  formType: number;
}

/** The bank asks those who report a machine, the service company its engineers when they finish. */
export const customFields = records<CorpCustomField>(() => [
  ...form('1', CustomFormType.WORK_REQUEST, [
    field('401', '内部编号', FieldType.TEXT),
    field('402', '网点状态', FieldType.RADIO, ['正常营业', '暂停营业']),
    field('403', '影响业务', FieldType.CHECKBOX, ['取款', '存款', '转账', '外币兑换']),
    field('404', '期望到场日期', FieldType.DATE),
    field('405', '值班电话', FieldType.PHONE),
  ]),
  ...form('2', CustomFormType.WORK_REQUEST, [field('411', '资产编号', FieldType.TEXT)]),
  ...form('3', CustomFormType.FINISH, [
    field('421', '处理结果', FieldType.SELECT, ['已修复', '临时恢复', '待备件'], 'Y'),
    field('422', '涉及模块', FieldType.MULTI_SELECT, ['存款模块', '取款模块', '读卡器', '打印机']),
    field('423', '恢复营业时间', FieldType.TIME),
    field('424', '清点钞箱数', FieldType.NUMBER),
    field('425', '客户邮箱', FieldType.EMAIL),
    field('426', '遗留问题', FieldType.LONG_TEXT),
  ]),
]);

/**
 * Copies each field before adding the owner, so the objects passed in stay unchanged.
 */
function form(corpId: string, formType: number, fields: CustomField[]): CorpCustomField[] {
  return fields.map((one) => ({ ...one, corpId, formType }));
}

function field(
  fieldId: string,
  fieldName: string,
  fieldType: number,
  options: string[] = [],
  required = 'N',
): CustomField {
  // Without options this is an empty list, as for text or dates. The one option 外币兑换 starts
  // disabled, whichever field holds it, so that the data includes a choice that is switched off.
  const customFieldDataSourceList = options.map((sourceValue) => ({
    sourceValue,
    enabled: sourceValue === '外币兑换' ? 'N' : 'Y',
  }));
  return { fieldId, fieldName, fieldType, required, customFieldDataSourceList };
}
