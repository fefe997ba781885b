import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, type Params } from '@angular/router';
import { BehaviorSubject } from 'rxjs';
import { publish } from '../../core/records/topics';
import { NarrowedList } from './narrowed-list';

interface Query {
  customId?: string;
  code?: string;
  state?: string;
}

it('asks for what was searched and filtered for last, until the page is opened anew', async () => {
  const queryParams = new BehaviorSubject<Params>({ customId: 'A', title: '全部' });
  const page = document.createElement('div');
  TestBed.configureTestingModule({
    providers: [
      { provide: ActivatedRoute, useValue: { queryParams } },
      { provide: ElementRef, useValue: new ElementRef(page) },
    ],
  });
  const asked: Query[] = [];
  const list = TestBed.runInInjectionContext(
    () =>
      new NarrowedList<never, Query>(
        'changed',
        ({ customId }) => ({ customId }),
        async ({ customId, code, state }) => void asked.push({ customId, code, state }),
      ),
  );
  const enter = () => page.dispatchEvent(new Event('ionViewDidEnter'));

  enter();
  list.narrow({ code: '1' });
  list.narrow({ customId: undefined, state: 'open' });
  publish('changed');
  page.dispatchEvent(new Event('ionViewWillLeave'));
  // Another page is in front: whatever changes is asked for when the user is back.
  publish('changed');
  queryParams.next({ customId: 'B' });
  enter();
  queryParams.next({ customId: 'C' });
  await Promise.resolve();
  expect(asked).toEqual([
    { customId: 'A' },
    { customId: 'A', code: '1' },
    { code: '1', state: 'open' },
    { code: '1', state: 'open' },
    { customId: 'B' },
    { customId: 'C' },
  ]);
});
