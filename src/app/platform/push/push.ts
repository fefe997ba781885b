import { registerPlugin, type PluginListenerHandle } from '@capacitor/core';

/** What the phone's side of the push service does for the app. */
export interface PushPlugin {
  /** `debug` makes the service write its log. */
  init(options: { debug: boolean }): Promise<void>;
  /** The user that the service knows this phone by. */
  setAlias(options: { alias: string }): Promise<void>;
  deleteAlias(options: { alias: string }): Promise<void>;
  /** Groups of phones that get the same messages. */
  setTags(options: { tags: string[] }): Promise<void>;
  deleteTags(options: { tags: string[] }): Promise<void>;
  /** The number on the app's icon, at the service too. */
  setBadge(options: { count: number }): Promise<void>;
  /** Removes the app's notifications from the phone. */
  clearNotifications(): Promise<void>;
  /** A message for the app itself, which the phone doesn't show. */
  addListener(
    event: 'received',
    run: (message: { extras?: PushExtras }) => void,
  ): Promise<PluginListenerHandle>;
  /** The user has tapped a notification; `text` is what it said. */
  addListener(
    event: 'opened',
    run: (notification: { text: string }) => void,
  ): Promise<PluginListenerHandle>;
}

export type PushExtras = Readonly<Record<string, string>>;

export const Push = registerPlugin<PushPlugin>('JPush', {
  web: async () => new (await import('./browser-push')).BrowserPush(),
});
