import type { Route } from '@angular/router';

/** One text of the user's account, as its route describes it. */
export interface AccountField {
  title: string;
  label: string;
  hint?: string;
  field: 'logonId' | 'nickname' | 'email' | 'signature';
  /** The server's address for it, and its name there when that is another one. */
  address: string;
  sentAs?: string;
  max: number;
  /** A field of one line has no counter. */
  lines: number;
}

const fields: Record<string, AccountField> = {
  'update-logon-id': {
    title: '编辑登录名',
    label: '登录名',
    field: 'logonId',
    address: '/api/uas/account/updateLoginId',
    max: 20,
    lines: 2,
  },
  'update-nickname': {
    title: '编辑昵称',
    label: '昵称',
    field: 'nickname',
    address: '/api/uas/account/updateNickname',
    max: 20,
    lines: 2,
  },
  'user-email': {
    title: '更改邮箱',
    label: '请输入邮箱',
    field: 'email',
    address: '/api/uas/account/updateMail',
    sentAs: 'emailAddress',
    max: 20,
    lines: 1,
  },
  'user-sign': {
    title: '个性签名',
    label: '个性签名',
    hint: '在此输入新签名...',
    field: 'signature',
    address: '/api/uas/account/updateSignature',
    max: 30,
    lines: 10,
  },
};

/** A page for each text of the account. */
export const accountFieldRoutes = Object.entries(fields).map(([path, data]): Route => ({
  path,
  data,
  loadComponent: () => import('./text-page').then((m) => m.TextPage),
}));
