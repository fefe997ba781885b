import { inject } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { environment } from '../../../environments/environment';
import { UserService, type CurrentUser } from '../../core/session/user.service';

/** Whether the page for trying the phone's facilities is for this user: during development for all. */
export function isDeveloper({ userId }: CurrentUser): boolean {
  const { production, developer_id } = environment;
  return !production || (!!developer_id && userId === developer_id);
}

export const developersOnly: CanActivateFn = () => isDeveloper(inject(UserService).userInfo());
