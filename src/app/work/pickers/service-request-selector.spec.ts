import { TestBed } from '@angular/core/testing';
import { Server } from '../../core/server/server';
import { provideIonic } from '../../core/start/ionic';
import { ServiceRequestSelector } from './service-request-selector';

it('"其他" stays chosen when the server turns out to offer nothing else', async () => {
  let answer: (reply: object) => void = () => undefined;
  const server = { post: () => new Promise((resolve) => (answer = resolve)) };
  TestBed.configureTestingModule({
    providers: [provideIonic(), { provide: Server, useValue: server }],
  });
  const selector = TestBed.createComponent(ServiceRequestSelector);
  selector.componentRef.setInput('workSysType', 1);
  selector.componentRef.setInput('selectedServiceRequest', {
    faultType: [{ id: 7, name: '卡钞' }],
  });
  selector.detectChanges();
  const page = selector.nativeElement as HTMLElement;
  const chips = () =>
    [...page.querySelectorAll<HTMLElement>('ion-chip')].map((chip) => [
      chip.textContent?.trim(),
      chip.getAttribute('aria-pressed'),
    ]);
  page.querySelectorAll<HTMLElement>('ion-chip')[1].click();
  answer({ data: [] });
  await vi.waitFor(() => expect(chips()).toEqual([['其他', 'true']]));
});
