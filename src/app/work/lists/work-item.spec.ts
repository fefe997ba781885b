import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UserService } from '../../core/session/user.service';
import type { WorkRow } from '../work-record';
import { WorkItem } from './work-item';

const row = {
  workStatusName: '状态',
  serviceBranchName: '城东站',
  engineerNames: '李伟,陈志强',
  engineerName: '李伟',
  finishCheckStatus: 2,
  feeCheckStatus: 2,
  workFeeStatus: 2,
};

function show(serviceProvider: string, work: Partial<WorkRow>): HTMLElement {
  const currentCorp = signal({ serviceProvider });
  TestBed.configureTestingModule({
    providers: [{ provide: UserService, useValue: { currentCorp } }],
  });
  const card = TestBed.createComponent(WorkItem);
  card.componentRef.setInput('work', { ...row, ...work });
  card.detectChanges();
  return card.nativeElement as HTMLElement;
}

it.each([
  ['Y', { workStatus: 70, workFeeStatus: 1 }, ['状态']],
  ['Y', { workStatus: 80, workFeeStatus: 1 }, ['未录入费用']],
  ['Y', { workStatus: 90, feeCheckStatus: 3 }, ['不通过']],
  ['Y', { workStatus: 90, finishCheckStatus: 3, workFeeStatus: 1 }, ['不通过', '未录入费用']],
  ['N', { workStatus: 90, finishCheckStatus: 3, workFeeStatus: 1 }, ['状态']],
])('a provider "%s" sees an order %o labelled %o', (serviceProvider, work, labels) => {
  const badges = show(serviceProvider, work).querySelectorAll('ion-badge');
  expect([...badges].map(({ textContent }) => textContent?.trim())).toEqual(labels);
});

it.each([
  [20, false, false],
  [40, true, true],
  [50, true, false],
  [80, false, false],
  [90, true, false],
])('in state %i it names the branch: %s, and all assigned: %s', (workStatus, branch, all) => {
  const text = show('Y', { workStatus }).textContent ?? '';
  expect([text.includes('城东站'), text.includes('陈志强')]).toEqual([branch, all]);
});
