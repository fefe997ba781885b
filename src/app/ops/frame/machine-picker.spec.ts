import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Server, type CallOptions } from '../../core/server/server';
import { ModalHeader } from '../../shared/pages/modal-header';
import { TextRow } from '../../shared/rows/text-row';
import { MachinePicker } from './machine-picker';

type Find = (serials: string, options: CallOptions) => Promise<{ data?: string } | undefined>;

/** A picker whose terminal numbers the test finds. */
async function openPicker(find: Find, present = {}) {
  const server = {
    get: async () => ({ data: [] }),
    post: async () => ({ data: [] }),
    postForm: (_path: string, { serials }: { serials: string }, options: CallOptions) =>
      find(serials, options),
  };
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), provideRouter([]), { provide: Server, useValue: server }],
  });
  const picker = TestBed.createComponent(MachinePicker);
  const close = vi.fn();
  Object.assign(picker.componentInstance, { close });
  const caseDevice = { deviceModel: { modelId: 'R20' }, ...present };
  picker.componentRef.setInput('caseDevice', caseDevice);
  await picker.whenStable();
  const [serials, codes] = picker.debugElement.queryAll(By.directive(TextRow));
  const controlOf = (row: typeof serials) => (row.componentInstance as TextRow).control();
  return {
    close,
    codes: controlOf(codes),
    enter: async (serial: string) => {
      controlOf(serials).setValue(serial);
      serials.triggerEventHandler('ionChange');
      await picker.whenStable();
    },
    confirm: () =>
      picker.debugElement.query(By.directive(ModalHeader)).triggerEventHandler('confirmed'),
  };
}

it.each([
  ['that stood there goes', 'S0', ''],
  ['that the archive had found goes', 'S1', ''],
  ['that the user has typed stays', 'S2', 'T2'],
])('with another machine a terminal number %s', async (_, first, left) => {
  const known: Record<string, string | undefined> = { S0: 'T0', S1: 'T1' };
  const present = { serials: 'S0', deviceCodes: 'T0' };
  const { codes, enter } = await openPicker(async (serial) => ({ data: known[serial] }), present);
  if (first !== 'S0') await enter(first);
  await vi.waitFor(() => expect(codes.value).toBe(known[first] ?? ''));
  if (left) {
    codes.setValue(left);
    codes.markAsDirty();
  }
  await enter('S9');
  expect(codes.value).toBe(left);
});

describe('a typed machine is confirmed', () => {
  const machine = (serials: string, deviceCodes: string) =>
    expect.objectContaining({ serials, deviceCodes });
  const turn = () => new Promise((resolve) => setTimeout(resolve));

  it('once its terminal number has come, also when that got lost at first', async () => {
    const answers: (() => void)[] = [];
    const { close, codes, confirm, enter } = await openPicker((_, { lost }) => {
      lost?.();
      return new Promise((resolve) => answers.push(() => resolve({ data: 'T1' })));
    });
    await enter('S1');
    confirm();
    await turn();
    expect(close).not.toHaveBeenCalled();
    for (const answer of answers) answer();
    await vi.waitFor(() => expect(codes.value).toBe('T1'));
    confirm();
    await vi.waitFor(() => expect(close).toHaveBeenCalledWith(machine('S1', 'T1')));
  });

  it('without a terminal number when the server tells none', async () => {
    const { close, confirm, enter } = await openPicker(async () => undefined);
    await enter('S1');
    confirm();
    await vi.waitFor(() => expect(close).toHaveBeenCalledWith(machine('S1', '')));
  });

  it('by a tap that came after it was typed', async () => {
    const answers: Record<string, () => void> = {};
    const { close, codes, confirm, enter } = await openPicker(
      (serial) =>
        new Promise((resolve) => (answers[serial] = () => resolve({ data: `T${serial}` }))),
    );
    await enter('S1');
    confirm();
    await enter('S2');
    answers['S2']();
    await vi.waitFor(() => expect(codes.value).toBe('TS2'));
    answers['S1']();
    await turn();
    expect(close).not.toHaveBeenCalled();
  });
});
