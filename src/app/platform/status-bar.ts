import { Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { StatusBar, Style } from '@capacitor/status-bar';

/** The phone's own bar above the app. */
@Service()
export class StatusbarService {
  initDefaultStyle(): void {
    this.setAndroidStatusBarColorWhite();
    this.setIosStatusBarColorWhite();
  }

  setAndroidStatusBarColorWhite(): void {
    paint('android', Style.Light, '#ffffff');
  }

  setAndroidStatusBarColorPrimary(): void {
    paint('android', Style.Dark, '#5EC894');
  }

  setIosStatusBarColorWhite(): void {
    paint('ios', Style.Light);
  }

  setIosStatusBarColorPrimary(): void {
    paint('ios', Style.Dark);
  }
}

/** `Style.Light` is dark text for a light ground. */
function paint(platform: 'android' | 'ios', style: Style, color?: string): void {
  if (Capacitor.getPlatform() !== platform) return;
  void StatusBar.setStyle({ style });
  if (color) void StatusBar.setBackgroundColor({ color });
}
