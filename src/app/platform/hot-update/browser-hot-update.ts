import { WebPlugin } from '@capacitor/core';
import type { Bundle, HotUpdatePlugin, Update } from './hot-update';

/** A browser loads the newest screens by itself. */
export class BrowserHotUpdate extends WebPlugin implements HotUpdatePlugin {
  async check(): Promise<{ update?: Update }> {
    return {};
  }

  async download(): Promise<Bundle> {
    throw this.unavailable();
  }

  async install(): Promise<void> {}

  async restart(): Promise<void> {
    location.reload();
  }
}
