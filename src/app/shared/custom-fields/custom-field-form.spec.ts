import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Server } from '../../core/server/server';
import { TextRow } from '../rows/text-row';
import { FieldType } from './custom-field';
import { CustomFieldForm } from './custom-field-form';

it('follows the stored record, but for what the user has changed', async () => {
  const types = [FieldType.TEXT, FieldType.TEXT, FieldType.DATE];
  const field = { fieldName: '', required: 'N' };
  const reply = {
    data: types.map((fieldType, index) => ({ ...field, fieldType, fieldId: `${index + 1}` })),
  };
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), { provide: Server, useValue: { post: async () => reply } }],
  });
  const form = TestBed.createComponent(CustomFieldForm);
  form.componentRef.setInput('corpId', '3');
  form.componentRef.setInput('formType', 90);
  const store = async (...values: string[]) => {
    const data = values.map((fieldValue, index) => ({ fieldId: `${index + 1}`, fieldValue }));
    // The server may leave the value of an empty field out.
    form.componentRef.setInput('data', [{ fieldId: '3' }, ...data]);
    await form.whenStable();
  };
  await store('旧一', '旧二');
  const typed = await vi.waitFor(() =>
    form.debugElement.query(By.directive(TextRow)).componentInstance.control(),
  );
  typed.markAsDirty();
  typed.setValue('');
  await store('新一', '新二');
  expect(form.componentInstance.customFieldDataList()).toEqual([
    { fieldId: '2', fieldValue: '新二' },
  ]);
});
