import { App } from '@capacitor/app';

/** Runs each time the user comes back to the app. */
export function onResume(run: () => void): void {
  void App.addListener('resume', run);
}
