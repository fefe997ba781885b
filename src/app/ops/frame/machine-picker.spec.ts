import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Server } from '../../core/server';
import { TextRow } from '../../shared/rows/text-row';
import { MachinePicker } from './machine-picker';

it.each([
  ['that the archive had found goes', 'S1', ''],
  ['that the user has typed stays', 'S2', 'T2'],
])('with another machine a terminal number %s', async (_, first, left) => {
  const known: Record<string, string | undefined> = { S1: 'T1' };
  const server = {
    get: async () => ({ data: [] }),
    post: async () => ({ data: [] }),
    postForm: async (_path: string, { serials }: { serials: string }) => ({ data: known[serials] }),
  };
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), provideRouter([]), { provide: Server, useValue: server }],
  });
  const picker = TestBed.createComponent(MachinePicker);
  picker.componentRef.setInput('caseDevice', { deviceModel: { modelId: 'R20' } });
  await picker.whenStable();
  const [serials, codes] = picker.debugElement.queryAll(By.directive(TextRow));
  const codesIn = () => (codes.componentInstance as TextRow).control();
  const enter = async (serial: string) => {
    (serials.componentInstance as TextRow).control().setValue(serial);
    serials.triggerEventHandler('ionChange');
    await picker.whenStable();
  };
  await enter(first);
  await vi.waitFor(() => expect(codesIn().value).toBe(known[first] ?? ''));
  if (!known[first]) codesIn().setValue('T2');
  await enter('S9');
  expect(codesIn().value).toBe(left);
});
