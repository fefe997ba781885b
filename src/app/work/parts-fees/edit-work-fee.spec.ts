import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { ActivatedRoute, provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { BehaviorSubject } from 'rxjs';
import { Server } from '../../core/server/server';
import { TokenService } from '../../core/server/token.service';
import { UserService } from '../../core/session/user.service';
import { phoneStore } from '../../core/testing';
import { SelectRow } from '../../shared/rows/select-row';
import { TextRow } from '../../shared/rows/text-row';
import { WorkSteps } from '../work-steps';
import { EditWorkFee } from './edit-work-fee';

it('fees are there again after the phone has ended the app, for their own order alone', async () => {
  const stored = phoneStore();
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  const fees = [{ implementName: '加急费', amount: 8 }];
  const query = new BehaviorSubject({ workId: '7' });
  const load = vi.fn(async (workId: string) => ({ data: { workId } }));
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideRouter([]),
      { provide: ActivatedRoute, useValue: { queryParams: query } },
      { provide: Server, useValue: { post: async () => ({ data: fees }) } },
      { provide: TokenService, useValue: { get: () => ({ token: 'valid' }) } },
      { provide: UserService, useValue: { userId: () => '1001' } },
      { provide: WorkSteps, useValue: { load } },
    ],
  });
  const open = async (page = TestBed.createComponent(EditWorkFee)) => {
    const row: TextRow = await vi.waitFor(() => {
      page.detectChanges();
      return page.debugElement.query(By.directive(TextRow)).componentInstance;
    });
    return row.control();
  };
  const fee = await open();
  expect(fee.value).toBe('8');
  fee.markAsDirty();
  fee.setValue('12.5');
  await vi.waitFor(() => {
    document.dispatchEvent(new Event('visibilitychange'));
    expect(stored.has('draft 1001 fees 7')).toBe(true);
  });
  expect((await open()).value).toBe('12.5');

  // The order comes when the page already shows another one.
  let answer: (reply: { data: { workId: string } }) => void = () => {};
  load.mockClear().mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const page = TestBed.createComponent(EditWorkFee);
  await vi.waitFor(() => expect(load).toHaveBeenCalled());
  query.next({ workId: '8' });
  expect((await open(page)).value).toBe('8');
  answer({ data: { workId: '7' } });
  await new Promise((resolve) => setTimeout(resolve));
  const status = ({ debugElement }: typeof page) =>
    (debugElement.query(By.directive(SelectRow)).componentInstance as SelectRow<number>).control();
  expect(status(page).dirty).toBe(false);

  // An earlier try to load the order is answered while he enters.
  query.next({ workId: '7' });
  load.mockClear().mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const twice = TestBed.createComponent(EditWorkFee);
  await vi.waitFor(() => expect(load).toHaveBeenCalled());
  void twice.componentInstance['record'].reload();
  await open(twice);
  status(twice).setValue(1);
  answer({ data: { workId: '7' } });
  await new Promise((resolve) => setTimeout(resolve));
  expect(status(twice).value).toBe(1);
});
