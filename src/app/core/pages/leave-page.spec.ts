import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { pageLeave } from './leave-page';

it('a page that has done its work leads back, unless the user has left it meanwhile', async () => {
  const went: string[] = [];
  let hasPageBelow = true;
  const nav = {
    pop: async () => {
      if (hasPageBelow) went.push('back');
      return hasPageBelow;
    },
    navigateBack: async (address: string) => void went.push(address),
  };
  const router = { url: '/my/corp/edit?corpId=1' };
  const page = document.createElement('section');
  document.body.append(page);
  TestBed.configureTestingModule({
    providers: [
      { provide: NavController, useValue: nav },
      { provide: Router, useValue: router },
      { provide: ElementRef, useValue: new ElementRef(page) },
    ],
  });
  const leave = TestBed.runInInjectionContext(pageLeave);
  await leave();
  await leave('/my/corp');
  hasPageBelow = false;
  await leave();
  expect(went.splice(0)).toEqual(['back', '/my/corp', '/home/wendro']);

  page.classList.add('ion-page-hidden');
  await leave();
  page.classList.remove('ion-page-hidden');
  // Still on its way out.
  router.url = '/my/corp';
  await leave();
  router.url = '/my/corp/edit?corpId=2';
  page.remove();
  await leave('/my/corp');
  expect(went).toEqual([]);
});
