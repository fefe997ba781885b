import type { Routes } from '@angular/router';
import { signedIn } from '../../core/session/signed-in';

const loadBankMenu = () => import('./bank-menu.routes').then((m) => m.bankMenuRoutes);

/** The menus lead to lists of several modules, and so belong to none of these. */
export const menuRoutes: Routes = [
  {
    path: 'wendro/menu-group',
    canActivate: [signedIn],
    loadComponent: () => import('./menu-group').then((m) => m.MenuGroup),
  },
  { path: 'kl/orvb/menu-group', canActivate: [signedIn], loadChildren: loadBankMenu },
  { path: 'kl/menu-group', canActivate: [signedIn], loadChildren: loadBankMenu },
];
