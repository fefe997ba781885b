import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { ActivatedRoute, provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of } from 'rxjs';
import { Server } from '../../core/server';
import { phoneStore } from '../../core/testing';
import { TokenService } from '../../core/token.service';
import { UserService } from '../../core/user.service';
import { TextRow } from '../../shared/rows/text-row';
import { WorkSteps } from '../work-steps';
import { EditWorkFee } from './edit-work-fee';

it('fees are there again after the phone has ended the app', async () => {
  const stored = phoneStore();
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  const fees = [{ implementName: '加急费', amount: 8 }];
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideRouter([]),
      { provide: ActivatedRoute, useValue: { queryParams: of({ workId: '7' }) } },
      { provide: Server, useValue: { post: async () => ({ data: fees }) } },
      { provide: TokenService, useValue: { get: () => ({ token: 'valid' }) } },
      { provide: UserService, useValue: { userInfo: () => ({ userId: '1001' }) } },
      { provide: WorkSteps, useValue: { load: async () => ({ data: { workId: '7' } }) } },
    ],
  });
  const open = async () => {
    const page = TestBed.createComponent(EditWorkFee);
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
});
