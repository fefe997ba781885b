import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { MessageService } from '../../core/pages/message.service';
import { Server } from '../../core/server/server';
import { TokenService } from '../../core/server/token.service';
import { UserService } from '../../core/session/user.service';
import { phoneStore } from '../../core/testing';
import { enter } from '../../shared/forms/entry-draft';
import { rowOf } from '../../shared/rows/show-field';
import type { CaseFinishData } from './close-data';
import { CloseForm } from './close-form';

function caseOf(serial: string, serviceRequest = '卡钞'): CaseFinishData {
  const times = { goTime: '2027-01-02 08:00', signTime: '2027-01-02 08:30' };
  const subject = { workTypeAllName: 'PM', serial, deviceCode: `A${serial}` };
  const caseFinishDto = { ...subject, ...times, serviceRequest };
  return { caseFinishDto, deviceInfoMap: { [`6101_${serial}`]: {} } };
}

const presentAlert = vi.fn();
let stored: CaseFinishData;

beforeEach(() => {
  stored = caseOf('KV1');
  const answer = async (url: string) => ({ data: url.includes('/finish/') ? stored : null });
  TestBed.configureTestingModule({
    providers: [
      CloseForm,
      {
        provide: Server,
        useValue: { get: answer, post: answer, postParts: answer },
      },
      {
        provide: Router,
        useValue: { currentNavigation: () => null, lastSuccessfulNavigation: () => null },
      },
      { provide: MessageService, useValue: { presentAlert } },
      { provide: TokenService, useValue: { get: () => ({ userId: '1012' }) } },
      { provide: UserService, useValue: { userId: () => '1011' } },
    ],
  });
});

it('asks no reason for what somebody else has corrected, and keeps what the engineer has', async () => {
  const closing = TestBed.inject(CloseForm);
  const row = document.body.appendChild(document.createElement('app-date-time-row'));
  row.scrollIntoView = () => undefined;
  const { serviceRequest } = closing.form.controls;
  rowOf.set(serviceRequest, row);
  await closing.open('7');
  stored = caseOf('KV1', '吞卡');
  await closing.renew();
  expect([serviceRequest.value, closing.ifShowModNote()]).toEqual(['吞卡', false]);
  expect(serviceRequest.errors?.['explain']).toBe('他人已改为“吞卡”');
  enter(closing.form, { serviceRequest: '黑屏' });
  stored = caseOf('KV1', '花屏');
  await closing.renew();
  expect([closing.form.value.serviceRequest, closing.ifShowModNote()]).toEqual(['黑屏', true]);
});

it('keeps what was entered for one CASE when the page shows another', async () => {
  const phone = phoneStore();
  const closing = TestBed.inject(CloseForm);
  await closing.open('7');
  enter(closing.form, { finishNote: '更换皮带' });
  await closing.open('8');
  await vi.waitFor(() => expect(JSON.stringify([...phone])).toContain('更换皮带'));
});

it('asks about the machine that the CASE has got since it was opened', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2027-01-02T09:00:00+08:00') });
  const closing = TestBed.inject(CloseForm);
  await closing.open('7');
  enter(closing.form, { finishNote: '更换皮带' });
  expect(closing.machinePropertyList()).toMatchObject([{ serial: 'KV1' }]);

  stored = caseOf('KV2');
  vi.setSystemTime(Date.now() + 60_000);
  expect(await closing.renew()).toBe(true);
  expect(closing.machinePropertyList()).toMatchObject([{ serial: 'KV2' }]);
  expect(closing.devicePhotos.names()).toEqual(['AKV2']);
  // What he has seen when he tapped stays.
  expect(closing.form.value).toMatchObject({ finishNote: '更换皮带', endTime: '2027-01-02 09:00' });
  expect(presentAlert).toHaveBeenCalledOnce();
  vi.useRealTimers();
});
