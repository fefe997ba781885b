import { inject } from '@angular/core';
import { RedirectCommand, Router, type CanActivateFn } from '@angular/router';
import { keyValueStore } from '../../platform/key-value-store';

/** Who has seen the tutorial goes home instead. */
export const tutorialGuard: CanActivateFn = async () => {
  const router = inject(Router);
  const seen = await keyValueStore.get('did_tutorial').catch(() => false);
  return seen === true ? new RedirectCommand(router.parseUrl('/home'), { replaceUrl: true }) : true;
};
