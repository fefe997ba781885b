import { Service } from '@angular/core';

/** Pushed messages and notifications. */
@Service()
export class JPushService {
  async init(): Promise<void> {}

  /** From now on the phone gets what is sent to this user. */
  regJPushWithAlias(_userId: string): void {}

  /** The phone no longer gets what is sent to this user. */
  async unRegJPush(_userId: string): Promise<void> {}

  /** The number on the app's icon. */
  setBadge(_count: number): void {}
}
