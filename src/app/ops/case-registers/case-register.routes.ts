import type { ResolveFn, Route, Routes } from '@angular/router';

/** The list of a register, and the same to look at alone. */
function lists(folder: string, register: ResolveFn<object>): Route[] {
  const list: Route = {
    resolve: { register },
    loadComponent: () => import('./register-list').then((m) => m.RegisterList),
  };
  return [
    { path: `${folder}/list`, ...list },
    { path: `${folder}/list-view`, ...list, data: { isReadOnly: true } },
  ];
}

function form(path: string, entry: ResolveFn<object>): Route {
  return {
    path,
    resolve: { entry },
    loadComponent: () => import('./register-form').then((m) => m.RegisterForm),
  };
}

const partPage: Route = {
  loadComponent: () => import('./kl-part/part-page').then((m) => m.PartPage),
};

export const caseRegisterRoutes: Routes = [
  ...lists('kl-part', () => import('./kl-part/part-register').then((m) => m.partRegister)),
  { path: 'kl-part/add', ...partPage, data: { isNew: true } },
  { path: 'kl-part/mod', ...partPage },

  ...lists('orvb-media', () => import('./orvb-media/media-register').then((m) => m.mediaRegister)),
  form('orvb-media/add', () => import('./orvb-media/media-forms').then((m) => m.newMedia)),
  form('orvb-media/mod', () => import('./orvb-media/media-forms').then((m) => m.changedMedia)),

  ...lists('orvb-part', () =>
    import('./orvb-part/bank-part-register').then((m) => m.bankPartRegister),
  ),
  form('orvb-part/add', () => import('./orvb-part/bank-part-forms').then((m) => m.newBankPart)),
  form('orvb-part/mod', () => import('./orvb-part/bank-part-forms').then((m) => m.changedBankPart)),
];
