import { ConfigItem, ConfigItemValue } from '../../src/app/work/config/config-items.ts';
import { records } from '../records.ts';

/** Some of the items are settings of the warehouse. */
const itemIds = Array.from({ length: 35 }, (_, index) => index + 1);

/** What the demanders have switched on: the bank everything, the others nothing. */
export const configItems = records(() =>
  itemIds.map((itemId) => ({
    corpId: '1',
    itemId,
    itemValue: itemId === ConfigItem.CHECK_WORK_CODE_TEMPLATE ? 'WT{{YYMMDD}}' : '2',
  })),
);

/** An item that isn't on record is off. */
export function configValue(corpId: string, itemId: number): string {
  const item = configItems.find((one) => one.corpId === corpId && one.itemId === itemId);
  const off = itemId === ConfigItem.CHECK_WORK_CODE_TEMPLATE ? '' : ConfigItemValue.NOT_ALL;
  return item?.itemValue ?? off;
}
