import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { MessageService } from '../../core/message.service';
import { Server } from '../../core/server';
import { TokenService } from '../../core/token.service';
import { UserService } from '../../core/user.service';
import { enter } from '../../shared/entry-draft';
import type { CaseFinishData } from './close-data';
import { CaseFinishForm } from './close-form';

function caseOf(serial: string): CaseFinishData {
  const caseFinishDto = { workTypeAllName: 'PM', serial, deviceCode: `A${serial}` };
  return { caseFinishDto, deviceInfoMap: { [`6101_${serial}`]: {} } };
}

it('asks about the machine that the CASE has got since it was opened', async () => {
  let stored = caseOf('KV1');
  const answer = async (url: string) => ({ data: url.includes('/finish/') ? stored : null });
  TestBed.configureTestingModule({
    providers: [
      CaseFinishForm,
      {
        provide: Server,
        useValue: { get: answer, post: answer, postParts: answer },
      },
      {
        provide: Router,
        useValue: { currentNavigation: () => null, lastSuccessfulNavigation: () => null },
      },
      { provide: MessageService, useValue: {} },
      { provide: TokenService, useValue: { get: () => ({}) } },
      { provide: UserService, useValue: { userInfo: () => ({}) } },
    ],
  });
  const finish = TestBed.inject(CaseFinishForm);
  await finish.open('7');
  enter(finish.form, { finishNote: '更换皮带' });
  expect(finish.machinePropertyList()).toMatchObject([{ serial: 'KV1' }]);

  stored = caseOf('KV2');
  expect(await finish.renew()).toBe(true);
  expect(finish.machinePropertyList()).toMatchObject([{ serial: 'KV2' }]);
  expect(finish.devicePhotos.names()).toEqual(['AKV2']);
  expect(finish.form.value.finishNote).toBe('更换皮带');
});
