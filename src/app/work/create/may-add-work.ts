import { inject } from '@angular/core';
import { Router, type CanActivateFn } from '@angular/router';
import { MessageService } from '../../core/pages/message.service';
import { Access } from '../../core/session/access';
import { WendroRight } from '../../core/session/right-codes';
import { StartupService } from '../../core/session/startup.service';

export const mayAddWork = holding(WendroRight.WORK_ADD, '没有新建工单权限，请联系管理员!');
export const maySupplement = holding(
  WendroRight.WORK_SUPPLEMENT,
  '没有补建工单权限，请联系管理员!',
);

/** Keeps out users without the right: the home doesn't show them the form, but they can type its address. */
function holding(right: string, refusal: string): CanActivateFn {
  return async () => {
    const access = inject(Access);
    const messages = inject(MessageService);
    const home = inject(Router).parseUrl('/home/wendro');
    if (!(await inject(StartupService).isComplete())) return home;
    if (access.can(right)) return true;
    void messages.presentToast(refusal);
    return home;
  };
}
