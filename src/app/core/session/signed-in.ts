import { inject } from '@angular/core';
import { Router, type CanActivateFn } from '@angular/router';
import { TokenService } from '../server/token.service';

/** Lets signed-in users pass, and sends the others to sign in. */
export const signedIn: CanActivateFn = () =>
  inject(TokenService).get().token ? true : inject(Router).parseUrl('/user/login');
