import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { MessageService } from '../../core/pages/message.service';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TextRow } from '../../shared/rows/text-row';
import type { WorkFeeDto } from '../work-record';
import { FeeRows } from './fee-rows';

/** An implementation fee, then the other fee. */
async function openRows(fee: object, workFee: Partial<WorkFeeDto> = {}) {
  TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideRouter([])] });
  const told = vi.spyOn(TestBed.inject(MessageService), 'presentToast').mockResolvedValue();
  const rows = TestBed.createComponent(FeeRows);
  rows.componentRef.setInput('workFee', workFee);
  rows.componentRef.setInput('implementFeeList', [{ implementName: '加急费', ...fee }]);
  await rows.whenStable();
  return {
    told,
    rows: rows.componentInstance,
    notes: () => rows.debugElement.queryAll(By.directive(TextAreaRow)).length,
    /** Types an amount into the first row, and leaves it. */
    async enter(text: string) {
      const row = rows.debugElement.query(By.directive(TextRow));
      const { control } = row.componentInstance as TextRow;
      control().setValue(text);
      row.triggerEventHandler('ionBlur');
      await rows.whenStable();
      return control().value;
    },
  };
}

it.each([
  ['12.345', '12.34', 1],
  ['0.001', '0', 1],
  ['0.00', '0', 0],
  ['abc', '0', 0],
])('the amount "%s" becomes %s, with %i note', async (typed, stored, count) => {
  const { enter, notes } = await openRows({ amount: 8 });
  expect(notes()).toBe(1);
  expect(await enter(typed)).toBe(stored);
  expect(notes()).toBe(count);
});

it('a fee keeps its hidden note and whatever else the server has given it', async () => {
  const { enter, rows } = await openRows(
    { implementId: '802', amount: 20, note: '夜间' },
    { otherFee: 0, otherFeeNote: '停车费', wareUseFee: 260 },
  );
  await enter('0');
  expect(await rows.entered()).toEqual({
    workFee: { otherFee: 0, otherFeeNote: '停车费', wareUseFee: 260 },
    implementFeeList: [{ implementId: '802', implementName: '加急费', amount: 0, note: '夜间' }],
  });
});

it.each([
  [{ otherFee: 30 }, '其他费用说明:为必填项'],
  [{ otherFee: 0, otherFeeNote: '长'.repeat(201) }, '其他费用说明长度不能超过200，请检查'],
])('%o is refused', async (workFee, message) => {
  // Missing in the tests' browser.
  Element.prototype.scrollIntoView = () => undefined;
  const { rows, told } = await openRows({}, workFee);
  expect(await rows.entered()).toBeUndefined();
  expect(told).toHaveBeenCalledWith(message);
});
