import { inject, Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Platform } from '@ionic/angular/platform';

/** Set by the build: see `define` in angular.json. */
declare const PRODUCTION: boolean;

/** Key in the local storage: "android" or "ios" makes a browser count as that phone. */
export const playedPhone = 'phone';

/** Whether the app runs on a phone, in its own shell, and on which. */
@Service()
export class NativeService {
  private readonly browser = inject(Platform);
  private readonly platform =
    (!PRODUCTION && localStorage.getItem(playedPhone)) || Capacitor.getPlatform();

  /** In a phone's browser. */
  isWeb(): boolean {
    return !this.isMobile() && this.browser.is('mobileweb');
  }

  isMobile(): boolean {
    return this.platform !== 'web';
  }

  isAndroid(): boolean {
    return this.platform === 'android';
  }

  isIos(): boolean {
    return this.platform === 'ios';
  }

  /** Opens the phone's dialler with the first number of a text, which never is a service code. */
  callPhone(text: string): void {
    const [number] = /^[\d\s()+-]*/.exec(text) ?? [''];
    if (!/\d/.test(number)) return;
    console.log('拨打电话:', number);
    location.href = `tel:${number}`;
  }
}
