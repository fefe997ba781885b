import { yesOrNo, type Option } from '../../../shared/rows/option';
import type { Field } from '../field-lists';
import {
  FROM_DEPOT,
  ReplaceType,
  StoreStatus,
  type LookupItem,
  type PartLists,
  type UpPartItem,
} from './part-replace';
import {
  fitsPart,
  hasStockQuery,
  isRetrofit,
  partTypeOf,
  removesPart,
  type PartField,
  type PartValues,
} from './part-values';

/** What was found out for what the form holds, and what the user therefore has to say. */
interface Found {
  depots: readonly LookupItem[];
  asksDepot: boolean;
  carNumbers: readonly string[];
  stock: readonly LookupItem[];
  asksVendor: boolean;
  asksReturn: boolean;
  removedParts?: readonly UpPartItem[];
}

interface Row extends Field<PartField> {
  show?: boolean;
}

/** The fields that the form has now: what was done, the part fitted, the part removed, the rest. */
export function partGroups(
  values: PartValues,
  lists: PartLists,
  found: Found,
): Field<PartField>[][] {
  const { replaceType, replaceSource, storeStatus, partName } = values;
  const retrofit = isRetrofit(values);
  const partType = partTypeOf(values, lists.partTypeList);
  const hasStock = hasStockQuery(values);
  // As long as no source is chosen, it can still be a depot.
  const fromStock = hasStock && (replaceSource ?? FROM_DEPOT) === FROM_DEPOT;

  const done: Row[] = [
    {
      name: 'serial',
      label: '机器制造号',
      kind: 'choice',
      options: (lists.serialList ?? []).map((serial) => ({ value: serial, label: serial })),
      show: (lists.serialList?.length ?? 0) > 1,
    },
    {
      name: 'engineerId',
      label: '工程师',
      kind: 'choice',
      required: true,
      options: named(lists.engineerList),
      show: hasStock,
    },
    {
      name: 'replaceType',
      label: '备件更换类型',
      kind: 'choice',
      required: true,
      options: named(lists.replaceTypeList).filter(
        ({ value }) => !retrofit || value !== ReplaceType.BOTH,
      ),
    },
    {
      name: 'aloneUpConfirmResult',
      label: '硬件只换上不换下',
      kind: 'explained',
      required: true,
      explanation:
        '说明：【硬件只换上不换下】适用于第一次安装， 只有换上备件，没有换下备件的情况。如第一次安装非接触式IC卡读卡器等。',
      options: yesOrNo,
      show: !retrofit && replaceType === ReplaceType.FITTED,
    },
    {
      name: 'isLeftBank',
      label: '换下备件留置给银行',
      kind: 'explained',
      required: true,
      explanation: '说明：【换下备件留置给银行】适用于冠字号改造，换下备件有可能留置给银行等。',
      options: [
        { value: 1, label: '是' },
        { value: 2, label: '否' },
      ],
      show: retrofit && replaceType === ReplaceType.REMOVED,
    },
    { name: 'partCode', label: '备件名称', kind: 'picker', required: true, text: partName ?? '' },
    { name: 'replaceTime', label: '备件更换时间', kind: 'time', required: true },
  ];

  const fitted: Row[] = [
    {
      name: 'replaceSource',
      label: '换上备件更换来源',
      kind: 'choice',
      required: true,
      options: named(lists.replaceSourceList).filter(
        ({ value }) => !retrofit || value !== FROM_DEPOT,
      ),
    },
    {
      name: 'isVendorPart',
      label: '是否厂商备件',
      kind: 'choice',
      options: yesOrNo,
      show: found.asksVendor,
    },
    {
      name: 'isNeedReturn',
      label: '使用后是否需要厂商返还',
      kind: 'choice',
      options: [
        { value: '', label: '' },
        { value: 'Y', label: '需要' },
        { value: 'N', label: '不需要' },
      ],
      show: found.asksReturn,
    },
    {
      name: 'storeStatus',
      label: '换上备件存放状态',
      kind: 'choice',
      required: true,
      options: named(lists.partStoreStatusList),
      show: fromStock,
    },
    {
      name: 'carNo',
      label: '车牌号',
      kind: 'choice',
      required: true,
      options: found.carNumbers.map((carNo) => ({ value: carNo, label: carNo })),
      show: fromStock && storeStatus === StoreStatus.CAR,
    },
    {
      name: 'selectNewPart',
      label: '选择换上备件序列号',
      kind: 'explained',
      required: true,
      explanation: '说明：下拉列表内容为专用备件编号与对应的条形码,供录入时参考。',
      options: named(found.stock),
      show: !!found.stock.length && !partType,
    },
    {
      name: 'newPartId',
      label: '换上备件编号',
      kind: 'text',
      hint: '请输入换上备件编号',
      max: 50,
    },
    {
      name: 'selectNewBarCode',
      label: '选择换上备件条形码',
      kind: 'choice',
      options: [{ value: '', label: '' }, ...named(found.stock)],
      show: !!found.stock.length && partType === 'N',
    },
    {
      name: 'newBarCode',
      label: '换上备件条形码',
      kind: 'code',
      hint: '请输入换上备件条形码',
      max: 50,
      show: !retrofit,
    },
    {
      name: 'status',
      label: '换上备件状态',
      kind: 'choice',
      required: true,
      options: named(lists.partStatusList),
    },
    {
      name: 'upDepot',
      label: '换上备件来源库房',
      kind: 'choice',
      required: true,
      options: named(found.depots),
      show: found.asksDepot,
    },
  ];

  const removed: Row[] = [
    {
      name: 'downDepot',
      label: '换下备件带回库房',
      kind: 'choice',
      required: true,
      options: named(found.depots),
    },
    {
      name: 'oldPartId',
      label: '换下备件编号',
      kind: 'text',
      hint: '请输入换下备件编号',
      max: 50,
    },
    {
      name: 'oldBarCode',
      label: '换下备件条形码',
      kind: 'code',
      hint: '请输入换下备件条形码',
      max: 50,
    },
  ];

  const rest: Row[] = [
    {
      name: 'bar1codeReform',
      label: '专用一维码',
      kind: 'explained',
      required: true,
      hint: '请输入专用一维码',
      explanation: '格式：PLWZGD20130300001，表示广东省2013年3月生成的第一个条形码。',
      max: 50,
      takes: 'capitals',
      show: retrofit,
    },
    {
      name: 'quantity',
      label: '备件更换数量',
      kind: 'text',
      required: true,
      hint: '请输入备件更换数量',
    },
    {
      name: 'upPartId',
      label: '对应硬件升级换下备件',
      kind: 'explained',
      options: found.removedParts?.map((part) => ({
        value: part.id,
        label: labelOf(part, partType),
      })),
      show: !!found.removedParts,
    },
    { name: 'replaceDesc', label: '备注', kind: 'note', hint: '请输入备注', max: 200 },
  ];

  return [done, fitsPart(values) ? fitted : [], removesPart(values) ? removed : [], rest]
    .map((rows) => rows.filter(({ show = true }) => show))
    .filter((rows) => rows.length);
}

function named<Code>(items?: readonly LookupItem<Code>[] | null): Option<Code>[] {
  return (items ?? []).map(({ code, name }) => ({ value: code, label: name }));
}

/** What the user knows of a removed part: of a waste part, which has no number, how many there are. */
function labelOf(item: UpPartItem, partType?: string): string {
  const { zcodeName, downDepotName = '', quantity, hasSelectQuantity } = item;
  const { oldPartId = '', oldBarcode = '' } = item;
  const known =
    partType === 'W'
      ? `|换下数量：${quantity ?? 0}|已选数量：${hasSelectQuantity ?? 0}`
      : `${oldPartId}${oldBarcode}`;
  return `${zcodeName}|${downDepotName}${known}`;
}
