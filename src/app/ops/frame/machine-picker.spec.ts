import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Server } from '../../core/server';
import { TextRow } from '../../shared/rows/text-row';
import { MachinePicker } from './machine-picker';

it.each([
  ['that stood there goes', 'S0', ''],
  ['that the archive had found goes', 'S1', ''],
  ['that the user has typed stays', 'S2', 'T2'],
])('with another machine a terminal number %s', async (_, first, left) => {
  const known: Record<string, string | undefined> = { S0: 'T0', S1: 'T1' };
  const server = {
    get: async () => ({ data: [] }),
    post: async () => ({ data: [] }),
    postForm: async (_path: string, { serials }: { serials: string }) => ({ data: known[serials] }),
  };
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), provideRouter([]), { provide: Server, useValue: server }],
  });
  const picker = TestBed.createComponent(MachinePicker);
  const present = { deviceModel: { modelId: 'R20' }, serials: 'S0', deviceCodes: 'T0' };
  picker.componentRef.setInput('caseDevice', present);
  await picker.whenStable();
  const [serials, codes] = picker.debugElement.queryAll(By.directive(TextRow));
  const codesIn = () => (codes.componentInstance as TextRow).control();
  const enter = async (serial: string) => {
    (serials.componentInstance as TextRow).control().setValue(serial);
    serials.triggerEventHandler('ionChange');
    await picker.whenStable();
  };
  if (first !== 'S0') await enter(first);
  await vi.waitFor(() => expect(codesIn().value).toBe(known[first] ?? ''));
  if (left) {
    codesIn().setValue(left);
    codesIn().markAsDirty();
  }
  await enter('S9');
  expect(codesIn().value).toBe(left);
});
