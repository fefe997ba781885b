import { inject } from '@angular/core';
import { RedirectCommand, Router, type CanActivateFn } from '@angular/router';
import { keyValueStore } from '../../platform/key-value-store';

/** Leads users who have seen the tutorial to the home page. */
export const tutorialGuard: CanActivateFn = async () => {
  const router = inject(Router);
  const seen = await keyValueStore.get('did_tutorial').catch(() => false);
  return seen === true ? new RedirectCommand(router.parseUrl('/home'), { replaceUrl: true }) : true;
};
