import { inject } from '@angular/core';
import { Router, type CanActivateFn } from '@angular/router';
import { Access } from '../../core/access';
import { MessageService } from '../../core/message.service';
import { WendroRight } from '../../core/right-codes';

/** The home shows the way to the forms only to those who may use them, but an address can be typed. */
export const mayAddWork: CanActivateFn = () => {
  if (inject(Access).can(WendroRight.WORK_ADD)) return true;
  void inject(MessageService).presentToast('没有新建工单权限，请联系管理员!');
  return inject(Router).parseUrl('/home/wendro');
};
