import { signal } from '@angular/core';
import { WebPlugin } from '@capacitor/core';
import type { PushExtras, PushPlugin } from './push';

/** What a phone would have told the push service. */
export const registered = signal({ alias: '', tags: [] as string[], badge: 0 });

/** A browser gets no pushes; `mockMessage({ … })` raises one by hand, `mockNotification('…')` opens its notice. */
export class BrowserPush extends WebPlugin implements PushPlugin {
  async init(): Promise<void> {
    const mockMessage = (extras: PushExtras) => this.notifyListeners('received', { extras });
    const mockNotification = (text: string) => this.notifyListeners('opened', { text });
    Object.assign(window, { mockMessage, mockNotification });
  }

  async setAlias({ alias }: { alias: string }): Promise<void> {
    registered.update((all) => ({ ...all, alias }));
  }

  async deleteAlias(): Promise<void> {
    registered.update((all) => ({ ...all, alias: '' }));
  }

  async setTags({ tags }: { tags: string[] }): Promise<void> {
    registered.update((all) => ({ ...all, tags }));
  }

  async deleteTags(): Promise<void> {
    registered.update((all) => ({ ...all, tags: [] }));
  }

  async setBadge({ count }: { count: number }): Promise<void> {
    registered.update((all) => ({ ...all, badge: count }));
  }

  async clearNotifications(): Promise<void> {}
}
