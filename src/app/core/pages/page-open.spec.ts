import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { Subject } from 'rxjs';
import { onPageOpen, type PageQuery } from './page-open';

it('onPageOpen runs for each new query, not for the same one again', () => {
  const queryParams = new Subject<Record<string, unknown>>();
  TestBed.overrideProvider(ActivatedRoute, { useValue: { queryParams } });
  const opened: PageQuery[] = [];
  TestBed.runInInjectionContext(() => onPageOpen((query) => opened.push(query)));
  queryParams.next({ loanId: 7, toolId: undefined, note: null });
  for (const loanId of ['7', '8']) queryParams.next({ loanId });
  expect(opened).toEqual([{ loanId: '7' }, { loanId: '8' }]);
});
