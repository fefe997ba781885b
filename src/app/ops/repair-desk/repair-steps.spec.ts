import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Server } from '../../core/server';
import { CaseService } from '../frame/case.service';
import { RepairService } from '../frame/repair.service';
import { RepairSteps } from './repair-steps';

it('the result of a step takes the place of its form, and of no other page', async () => {
  const form = '/kl/work/return-handle?repairId=BX1';
  const router = { url: '' };
  let turnsTo = form;
  const post = async () => {
    router.url = turnsTo;
    return { code: 0 };
  };
  const replaced: boolean[] = [];
  const navigateForward = async (_page: string, { replaceUrl }: { replaceUrl: boolean }) =>
    replaced.push(replaceUrl);
  const counts = { refreshCount: async () => true };
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: router },
      { provide: NavController, useValue: { navigateForward } },
      { provide: Server, useValue: { post } },
      { provide: RepairService, useValue: counts },
      { provide: CaseService, useValue: counts },
    ],
  });
  const steps = TestBed.inject(RepairSteps);
  for (turnsTo of [form, '/kl/work/return-handle?repairId=BX2']) {
    router.url = form;
    await steps.take('return', { id: 'BX1', serviceId: '1' }, {}, () => true);
  }
  expect(replaced).toEqual([true, false]);
});
