import { TestBed } from '@angular/core/testing';
import { DefaultUrlSerializer, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Server } from '../core/server';
import { WendroService } from './wendro.service';
import { WorkSteps } from './work-steps';

it('a step that ends late leaves the form of another order alone', async () => {
  const went: unknown[] = [];
  const router = { url: '', parseUrl: (url: string) => new DefaultUrlSerializer().parse(url) };
  const nav = {
    navigateForward: async (address: string, { replaceUrl }: { replaceUrl: boolean }) =>
      went.push([address, replaceUrl]),
    navigateBack: async (address: string) => went.push(address),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: router },
      { provide: NavController, useValue: nav },
      { provide: Server, useValue: {} },
      { provide: WendroService, useValue: { refreshCount: async () => undefined } },
    ],
  });
  const steps = TestBed.inject(WorkSteps);
  for (const [url, seen] of [
    ['/wendro/sign/to-sign?workId=7', [['/wendro/work-success', true], '/wendro/work-detail']],
    ['/wendro/service-add', [['/wendro/work-success', true], '/wendro/work-detail']],
    ['/wendro/sign/to-sign?workId=8', [['/wendro/work-success', false]]],
  ] as const) {
    router.url = url;
    await steps.showResult('7', 'finish');
    await steps.showWork('7');
    expect(went.splice(0)).toEqual(seen);
  }
});
