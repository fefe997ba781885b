import { signal } from '@angular/core';
import type { CallOptions } from '../../../core/server/server';
import { PartFields } from './part-fields';
import { newPartForm } from './part-form';
import type { PartLookUps } from './part-look-ups';
import { RETROFIT, type PartFormData, type PartReplace } from './part-replace';
import type { PartField, PartValues } from './part-values';

const depots = [
  { code: 'D1', name: '一库' },
  { code: 'D2', name: '二库' },
];

/** Three parts: an ordinary one, a waste one, and one without a number. */
const plain: PartFormData = {
  userId: 'E1',
  caseDto: { workCode: 'YC1', workTypeAllName: '维护', serviceBranch: '33', modelId: 'M1' },
  currentTime: '2027-01-01 08:00:05',
  serialList: ['S1'],
  partTypeList: [
    { partCode: 'waste', value: 'N' },
    { partCode: 'waste', value: 'W' },
    { partCode: 'numberless', value: 'N' },
  ],
  depotInfoList: depots,
  bar1codeReform: 'PLWZ1',
  enablePriStockQuery: 'N',
};
const retrofit = { ...plain, caseDto: { ...plain.caseDto, workTypeAllName: RETROFIT } };
const withStock: PartFormData = {
  ...plain,
  enablePriStockQuery: 'Y',
  engineerList: [
    { code: 'E1', name: '李' },
    { code: 'E2', name: '王' },
  ],
};

/** A form in which the user changes one field after the other; each question has an answer at once. */
async function filled(
  data: PartFormData,
  changes: [name: PartField, value: string | number][],
  answers: Partial<PartLookUps> = {},
  kept?: Partial<PartValues>,
) {
  const form = newPartForm(
    () => undefined,
    () => '',
  );
  const asked: string[] = [];
  const standard: PartLookUps = {
    depots: async () => depots,
    carNumbers: async () => ['浙A1'],
    stock: async () => [{ code: 'D1||n1||b1', name: 'n1 b1' }],
    vendorPart: async () => null,
    removedParts: async () => [{ id: 'R1', zcodeName: '皮带', downDepotName: '一库', quantity: 2 }],
    partStatus: async () => '1',
    machine: async () => ({ isPartGuaranteed: 'N' }),
  };
  const lookUps = Object.fromEntries(
    Object.entries({ ...standard, ...answers }).map(([name, answer]) => [
      name,
      (held: PartValues, options: CallOptions) => {
        asked.push(name);
        return answer(held, options);
      },
    ]),
  ) as unknown as PartLookUps;
  const fields = new PartFields(form, signal(data), lookUps);
  const settle = () => new Promise((resolve) => setTimeout(resolve));
  const change = (name: PartField, value: string | number) => {
    form.patchValue({ [name]: value });
    fields.change(name);
  };
  fields.open(kept);
  await settle();
  for (const [name, value] of changes) {
    asked.length = 0;
    change(name, value);
    await settle();
  }
  const rows = fields.groups().flat();
  return {
    get values() {
      return form.getRawValue();
    },
    change,
    /** What the last change has asked. */
    asked,
    shown: rows.map(({ name }) => name),
    fields,
    settle,
    optionsOf: (name: PartField) =>
      rows.find((row) => row.name === name)?.options?.map(({ label }) => label),
  };
}

const fromDepot: [PartField, number] = ['replaceSource', 1];

interface Transition {
  does: string;
  data?: PartFormData;
  changes: [PartField, string | number][];
  answers?: Partial<PartLookUps>;
  shows?: PartField[];
  hides?: PartField[];
  holds?: Partial<PartReplace> | Partial<PartValues>;
  asks?: string[];
}

const transitions: Transition[] = [
  {
    does: 'begins with what is known',
    changes: [],
    shows: ['newBarCode', 'upDepot', 'downDepot'],
    hides: ['serial', 'engineerId', 'storeStatus', 'bar1codeReform', 'isVendorPart'],
    holds: { serial: 'S1', quantity: 1, isLeftBank: 2, isVendorPart: 'N' },
  },
  {
    does: 'lets the machine be chosen among several',
    data: { ...plain, serialList: ['S1', 'S2'] },
    changes: [],
    shows: ['serial'],
    holds: { serial: null },
  },
  {
    does: 'knows the only depot',
    data: { ...plain, depotInfoList: [depots[0]] },
    changes: [],
    holds: { upDepot: 'D1', downDepot: 'D1' },
  },
  {
    does: 'asks of a part that is fitted alone whether that was all',
    changes: [['replaceType', 2]],
    shows: ['aloneUpConfirmResult', 'newPartId'],
    hides: ['downDepot', 'oldPartId', 'isLeftBank'],
  },
  {
    does: 'asks of a part that is removed alone nothing of another',
    changes: [['replaceType', 1]],
    shows: ['oldPartId'],
    hides: ['replaceSource', 'newPartId', 'aloneUpConfirmResult', 'isLeftBank'],
  },
  {
    does: 'asks in a retrofit whether the bank keeps the part',
    data: retrofit,
    changes: [['replaceType', 1]],
    shows: ['isLeftBank', 'bar1codeReform'],
    hides: ['aloneUpConfirmResult'],
    holds: { bar1codeReform: 'PLWZ1' },
  },
  {
    does: 'asks in a retrofit for no depot and no barcode of the fitted part',
    data: retrofit,
    changes: [
      ['replaceType', 2],
      ['replaceSource', 2],
    ],
    hides: ['upDepot', 'newBarCode', 'aloneUpConfirmResult'],
  },
  {
    does: 'asks for a depot when the part came from one',
    changes: [['replaceSource', 2]],
    hides: ['upDepot'],
  },
  {
    does: 'begins with the own stock of the user',
    data: withStock,
    changes: [],
    shows: ['engineerId', 'storeStatus'],
    hides: ['carNo'],
    holds: { engineerId: 'E1', storeStatus: 10 },
  },
  {
    does: 'offers what the engineer has of the part',
    data: withStock,
    changes: [['replaceType', 0], fromDepot, ['partCode', 'ordinary']],
    asks: ['stock'],
    shows: ['selectNewPart'],
  },
  {
    does: 'fills in what is chosen from stock',
    data: withStock,
    changes: [
      ['replaceType', 0],
      fromDepot,
      ['partCode', 'ordinary'],
      ['selectNewPart', 'D2||n1||b1'],
    ],
    asks: ['vendorPart', 'partStatus'],
    holds: { upDepot: 'D2', downDepot: 'D2', newPartId: 'n1', newBarCode: 'b1', status: '1' },
  },
  {
    does: 'takes a number without a barcode',
    data: withStock,
    changes: [['replaceType', 0], fromDepot, ['newBarCode', 'old'], ['selectNewPart', 'D2||n1']],
    holds: { newPartId: 'n1', newBarCode: '' },
  },
  {
    does: 'offers barcodes for a part without a number',
    data: withStock,
    changes: [['replaceType', 0], fromDepot, ['partCode', 'numberless']],
    shows: ['selectNewBarCode'],
    hides: ['selectNewPart'],
  },
  {
    does: 'forgets what was chosen from stock when it no longer fits',
    data: withStock,
    changes: [
      ['replaceType', 0],
      fromDepot,
      ['partCode', 'ordinary'],
      ['selectNewPart', 'D2||n1||b1'],
      ['replaceType', 1],
    ],
    holds: { selectNewPart: null, newPartId: '', newBarCode: '', downDepot: '', upDepot: '' },
  },
  {
    does: 'takes no number over from the stock of another part',
    data: withStock,
    changes: [
      ['replaceType', 0],
      fromDepot,
      ['partCode', 'ordinary'],
      ['selectNewPart', 'D2||n1||b1'],
      ['partCode', 'other'],
    ],
    asks: ['stock'],
    shows: ['selectNewPart'],
    holds: { selectNewPart: null, newPartId: '', newBarCode: '' },
  },
  {
    does: 'leaves a number that was typed when another engineer and type are chosen',
    data: withStock,
    changes: [
      ['replaceType', 0],
      ['replaceSource', 2],
      ['newPartId', 'n1'],
      ['downDepot', 'D2'],
      ['engineerId', 'E2'],
      ['replaceType', 1],
    ],
    holds: { newPartId: 'N1', downDepot: 'D2' },
  },
  {
    does: 'never empties a depot that nobody could choose again',
    data: { ...withStock, depotInfoList: [depots[0]] },
    answers: { depots: async () => undefined },
    changes: [['replaceType', 1]],
    holds: { downDepot: 'D1' },
  },
  {
    does: 'asks for the car again after a detour over another source',
    data: withStock,
    changes: [['storeStatus', 20], ['replaceSource', 2], fromDepot],
    shows: ['storeStatus', 'carNo'],
  },
  {
    does: 'asks whose a waste part is',
    changes: [['partCode', 'waste'], ['replaceType', 0], fromDepot],
    shows: ['isVendorPart'],
    hides: ['isNeedReturn'],
    holds: { isVendorPart: 'N' },
  },
  {
    does: 'asks so too when the part is chosen last',
    changes: [['replaceType', 0], fromDepot, ['partCode', 'waste']],
    shows: ['isVendorPart'],
    asks: [],
  },
  {
    does: 'asks nothing of the kind for another source',
    changes: [['partCode', 'waste'], ['replaceType', 0], fromDepot, ['replaceSource', 2]],
    hides: ['isVendorPart'],
  },
  {
    does: 'asks for the removed part in whose place a vendor’s part came',
    changes: [['partCode', 'waste'], ['replaceType', 2], fromDepot, ['isVendorPart', 'Y']],
    shows: ['isNeedReturn', 'upPartId'],
    holds: { isNeedReturn: 'Y' },
  },
  {
    does: 'does so too when the machine’s guarantee has given the answer',
    changes: [['partCode', 'waste'], ['replaceType', 2], fromDepot],
    answers: { machine: async () => ({ isPartGuaranteed: 'Y' }) },
    shows: ['isVendorPart', 'isNeedReturn', 'upPartId'],
    holds: { isVendorPart: 'Y', isNeedReturn: '' },
  },
  {
    does: 'asks nobody when the server knows whose the part is',
    changes: [['partCode', 'ordinary'], ['replaceType', 2], fromDepot, ['newPartId', 'v1']],
    answers: { vendorPart: async () => ({ isNeedReturn: 'N' }) },
    shows: ['upPartId'],
    hides: ['isVendorPart', 'isNeedReturn'],
    holds: { isVendorPart: 'Y', isNeedReturn: 'N', newPartId: 'V1' },
  },
  {
    does: 'asks only what the server leaves open of a vendor’s part',
    changes: [['partCode', 'numberless'], ['replaceType', 0], fromDepot, ['newBarCode', 'b1']],
    answers: { vendorPart: async () => ({}) },
    shows: ['isNeedReturn'],
    hides: ['isVendorPart'],
    holds: { isVendorPart: 'Y', isNeedReturn: '' },
  },
  {
    does: 'asks for no removed part once the server knows that the new one is no vendor’s',
    changes: [
      ['partCode', 'numberless'],
      ['replaceType', 2],
      fromDepot,
      ['isVendorPart', 'Y'],
      ['newBarCode', 'b1'],
    ],
    hides: ['isVendorPart', 'isNeedReturn', 'upPartId'],
    holds: { isVendorPart: 'N' },
  },
  {
    does: 'forgets whose a part is when its number is taken out again',
    changes: [
      ['partCode', 'ordinary'],
      ['replaceType', 2],
      fromDepot,
      ['newPartId', 'v1'],
      ['newPartId', ''],
    ],
    answers: { vendorPart: async () => ({ isNeedReturn: 'Y' }) },
    hides: ['upPartId'],
    holds: { isVendorPart: 'N', isNeedReturn: '' },
  },
  {
    does: 'asks whose a part is again when the barcode that told it is taken out',
    changes: [
      ['partCode', 'numberless'],
      ['replaceType', 0],
      fromDepot,
      ['newBarCode', 'b1'],
      ['newBarCode', ''],
    ],
    answers: { vendorPart: async () => ({ isNeedReturn: 'Y' }) },
    shows: ['isVendorPart'],
    holds: { isVendorPart: 'N', isNeedReturn: '' },
  },
  {
    does: 'keeps the answer whether a part goes back when its number is typed after it',
    changes: [
      ['partCode', 'waste'],
      ['replaceType', 0],
      fromDepot,
      ['isVendorPart', 'Y'],
      ['isNeedReturn', 'N'],
      ['newPartId', 'v1'],
    ],
    shows: ['isNeedReturn'],
    holds: { isVendorPart: 'Y', isNeedReturn: 'N' },
  },
  {
    does: 'takes a failed look-up for no answer',
    changes: [['replaceType', 0], fromDepot, ['partCode', 'ordinary'], ['newPartId', 'n1']],
    answers: { vendorPart: async () => undefined, partStatus: async () => undefined },
    holds: { isVendorPart: 'N', status: null },
  },
  {
    does: 'only looks through the stock for another part',
    data: withStock,
    changes: [['replaceType', 0], fromDepot, ['newPartId', 'n1'], ['partCode', 'waste']],
    asks: ['stock'],
  },
];

describe('a replaced part', () => {
  it.each(transitions)('$does', async ({ data = plain, changes, answers, ...expected }) => {
    const { shown, values, asked } = await filled(data, changes, answers);
    expect(shown).toEqual(expect.arrayContaining(expected.shows ?? []));
    expect(shown.filter((name) => expected.hides?.includes(name))).toEqual([]);
    expect(values).toMatchObject(expected.holds ?? {});
    if (expected.asks) expect(asked).toEqual(expected.asks);
  });

  it('names the removed parts by what the user knows of them', async () => {
    const changes: [PartField, string | number][] = [
      ['replaceType', 2],
      fromDepot,
      ['isVendorPart', 'Y'],
    ];
    const waste = await filled(plain, [['partCode', 'waste'], ...changes]);
    expect(waste.optionsOf('upPartId')).toEqual(['皮带|一库|换下数量：2|已选数量：0']);
    const numberless = await filled(plain, [['partCode', 'numberless'], ...changes]);
    expect(numberless.optionsOf('upPartId')).toEqual(['皮带|一库']);
  });

  it('lets no late answer change what the user has chosen since', async () => {
    let answer = (_: string) => {};
    const partStatus = () => new Promise<string>((resolve) => (answer = resolve));
    const form = await filled(
      plain,
      [
        ['replaceType', 0],
        ['partCode', 'ordinary'],
        ['newPartId', 'n1'],
      ],
      { partStatus },
    );
    form.change('status', '2');
    answer('1');
    await form.settle();
    expect(form.values.status).toBe('2');
  });

  it('takes no answer about a part that has another source by now', async () => {
    let answer = (_: { isNeedReturn: string }) => {};
    const vendorPart = () => new Promise<{ isNeedReturn: string }>((take) => (answer = take));
    const form = await filled(
      plain,
      [['replaceType', 0], fromDepot, ['partCode', 'ordinary'], ['newPartId', 'v1']],
      { vendorPart },
    );
    form.change('replaceSource', 2);
    answer({ isNeedReturn: 'Y' });
    await form.settle();
    expect(form.values.isVendorPart).toBe('N');
  });

  it('opens a stored record as it was, at the present time', async () => {
    const stored = {
      partReplaceId: '7',
      serial: 'S1',
      partCode: 'waste',
      replaceType: 0,
      replaceSource: 1,
      isVendorPart: 'Y',
      isNeedReturn: 'N',
      upDepot: 'D2',
      downDepot: 'D1',
      quantity: 3,
      replaceTime: '2026-12-01 08:00',
    };
    const form = await filled({ ...plain, partReplaceModDto: stored }, []);
    const { replaceTime: _, ...kept } = stored;
    expect(form.values).toMatchObject({ ...kept, replaceTime: plain.currentTime });
    expect(form.shown).toEqual(expect.arrayContaining(['isVendorPart', 'isNeedReturn']));
    expect(form.asked).toEqual([]);
  });

  it('asks nobody about a stored part without a number', async () => {
    const answers = { isVendorPart: 'Y', isNeedReturn: 'N', upPartId: 'R1' };
    const stored = { partCode: 'waste', replaceType: 2, replaceSource: 1, ...answers };
    const form = await filled({ ...plain, partReplaceModDto: stored }, []);
    expect(form.values).toMatchObject(answers);
    expect(form.shown).toEqual(expect.arrayContaining(['isVendorPart', 'isNeedReturn']));
  });

  it('is known once the answers that got lost have come, about this record alone', async () => {
    const changes: [PartField, string | number][] = [
      ['partCode', 'ordinary'],
      ['replaceType', 0],
      fromDepot,
      ['newPartId', 'v1'],
    ];
    let isOnline = false;
    const vendorPart: PartLookUps['vendorPart'] = async (_, { lost }) => {
      if (isOnline) return { isNeedReturn: 'Y' };
      lost?.();
      return new Promise(() => {});
    };
    const form = await filled(plain, changes, { vendorPart });
    expect(await form.fields.isKnown()).toBe(false);
    expect(form.values.isVendorPart).toBe('N');
    isOnline = true;
    expect(await form.fields.isKnown()).toBe(true);
    expect(form.values.isVendorPart).toBe('Y');

    isOnline = false;
    const other = await filled(plain, changes, { vendorPart });
    isOnline = true;
    const late = other.fields.isKnown();
    other.fields.close();
    await late;
    expect(other.values.isVendorPart).toBe('N');
  });

  it.each([
    [{ isVendorPart: 'N' }, ['isVendorPart'], []],
    [
      { replaceType: 2, isVendorPart: 'Y', isNeedReturn: 'N', upPartId: 'R1' },
      ['isVendorPart', 'isNeedReturn', 'upPartId'],
      ['removedParts'],
    ],
  ])('goes on with a record as it was left: %o', async (answers, shown, asked) => {
    const part = { partCode: 'waste', newPartId: 'V1', status: '1' };
    const kept = { ...part, replaceType: 0, replaceSource: 1 };
    const form = await filled(plain, [], {}, { ...kept, ...answers });
    expect(form.values).toMatchObject(answers);
    expect(form.shown).toEqual(expect.arrayContaining(shown));
    expect(form.asked).toEqual(asked);
  });

  it('goes on with the stock from which the part was chosen', async () => {
    const kept = { partCode: 'ordinary', replaceType: 0, replaceSource: 1, engineerId: 'E1' };
    const chosen = { storeStatus: 10, selectNewPart: 'D1||n1||b1', newPartId: 'n1' };
    const form = await filled(withStock, [], {}, { ...kept, ...chosen });
    expect(form.values).toMatchObject(chosen);
    expect(form.optionsOf('selectNewPart')).toEqual(['n1 b1']);
  });
});
