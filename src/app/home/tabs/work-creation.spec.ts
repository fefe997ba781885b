import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../../core/pages/message.service';
import { Overlays } from '../../core/pages/overlays';
import { Access } from '../../core/session/access';
import { WendroRight } from '../../core/session/right-codes';
import { StartupService } from '../../core/session/startup.service';
import { UserService } from '../../core/session/user.service';
import { WorkCreation } from './work-creation';

const { WORK_ADD, IS_KL_INTEGRATING } = WendroRight;

interface Case {
  rights: string[];
  demander?: string;
  provider?: string;
  leadsTo: string;
}

it.each<Case>([
  { rights: [WORK_ADD], demander: 'Y', provider: 'Y', leadsTo: 'the choice' },
  { rights: [WORK_ADD], demander: 'Y', provider: 'N', leadsTo: '/wendro/demander-add' },
  { rights: [WORK_ADD], demander: 'N', provider: 'Y', leadsTo: '/wendro/service-add' },
  { rights: [WORK_ADD], demander: 'y', provider: '', leadsTo: '暂不支持普通用户建单！' },
  { rights: [WORK_ADD, IS_KL_INTEGRATING], demander: 'Y', leadsTo: '/wendro/demander-add' },
  { rights: [WORK_ADD, IS_KL_INTEGRATING], provider: 'Y', leadsTo: 'the choice' },
  { rights: [WORK_ADD, IS_KL_INTEGRATING], leadsTo: '暂不支持普通用户建单！' },
  { rights: [IS_KL_INTEGRATING], demander: 'Y', provider: 'Y', leadsTo: '/kl/work/case-add' },
  { rights: [], demander: 'Y', provider: 'Y', leadsTo: '没有新建工单权限，请联系管理员!' },
])(
  'new work with $rights for demander $demander, provider $provider: $leadsTo',
  async ({ rights, demander = 'N', provider = 'N', leadsTo }) => {
    const led = vi.fn();
    const currentCorp = signal({ serviceDemander: demander, serviceProvider: provider });
    const isKlIntegrating = () => rights.includes(IS_KL_INTEGRATING);
    TestBed.configureTestingModule({
      providers: [
        { provide: StartupService, useValue: { isComplete: async () => true } },
        { provide: UserService, useValue: { currentCorp, isKlIntegrating } },
        { provide: NavController, useValue: { navigateForward: led } },
        { provide: MessageService, useValue: { presentToast: led } },
        { provide: Overlays, useValue: { openPopover: () => led('the choice') } },
      ],
    });
    TestBed.inject(Access).setAbility(rights);
    await TestBed.inject(WorkCreation).createWork(new Event('click'));
    expect(led.mock.calls).toEqual([[leadsTo]]);
  },
);

it('who turns away before his rights are known isn’t led to a form', async () => {
  const router = { url: '/home/wendro' };
  const led = vi.fn();
  const isComplete = async () => {
    await Promise.resolve();
    router.url = '/home/message';
    return true;
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: router },
      { provide: StartupService, useValue: { isComplete } },
      { provide: UserService, useValue: { isKlIntegrating: () => true } },
      { provide: NavController, useValue: { navigateForward: led } },
      { provide: MessageService, useValue: { presentToast: led } },
      { provide: Overlays, useValue: {} },
    ],
  });
  await TestBed.inject(WorkCreation).createWork(new Event('click'));
  expect(led).not.toHaveBeenCalled();
});
