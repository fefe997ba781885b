import type { Route, Routes } from '@angular/router';
import { signedIn } from './core/session/signed-in';
import { menuRoutes } from './home/menu/menu.routes';
import { tutorialGuard } from './sign-in/tutorial/tutorial-guard';

/** Set by the build: see `define` in angular.json. */
declare const PRODUCTION: boolean;

const devRoutes: Routes = PRODUCTION
  ? []
  : [{ path: 'dev', loadChildren: () => import('./dev/dev.module').then((m) => m.DevModule) }];

/** What begins the addresses of screens, but is none itself. */
const beginnings = [
  'device',
  'kl',
  'kl/device',
  'kl/orvb',
  'kl/work',
  'message',
  'my',
  'protocol',
  'wendro',
  'wendro/finish',
];

export const routes: Routes = [
  ...devRoutes,
  ...beginnings.map((path): Route => ({ path, pathMatch: 'full', redirectTo: 'home/wendro' })),
  { path: '', pathMatch: 'full', redirectTo: 'tutorial' },
  {
    path: 'tutorial',
    canActivate: [tutorialGuard],
    loadChildren: () => import('./sign-in/tutorial/tutorial.module').then((m) => m.TutorialModule),
  },
  {
    path: 'protocol',
    loadChildren: () => import('./sign-in/protocol/protocol.module').then((m) => m.ProtocolModule),
  },
  { path: 'user', loadChildren: () => import('./sign-in/user.module').then((m) => m.UserModule) },
  {
    path: 'home',
    canActivate: [signedIn],
    loadChildren: () => import('./home/tabs.module').then((m) => m.TabsModule),
  },
  {
    path: 'message',
    loadChildren: () => import('./home/message/message.module').then((m) => m.MessageModule),
  },
  ...menuRoutes,
  {
    path: 'wendro',
    loadChildren: () => import('./work/wendro.module').then((m) => m.WendroModule),
  },
  {
    path: 'device',
    canActivate: [signedIn],
    loadChildren: () => import('./device/device.module').then((m) => m.DeviceArchiveModule),
  },
  { path: 'my', loadChildren: () => import('./personal/my.module').then((m) => m.MyModule) },
  {
    path: 'more',
    canActivate: [signedIn],
    loadChildren: () => import('./personal/more.module').then((m) => m.MoreModule),
  },
  {
    path: 'kl',
    canActivate: [signedIn],
    loadChildren: () => import('./ops/kl.module').then((m) => m.KlModule),
  },
  {
    path: 'wms',
    canActivate: [signedIn],
    loadChildren: () => import('./warehouse/wms.module').then((m) => m.WmsModule),
  },
  {
    path: 'exception/404',
    loadComponent: () => import('./shared/pages/not-found-page').then((m) => m.NotFoundPage),
  },
  { path: '**', redirectTo: 'exception/404' },
];
