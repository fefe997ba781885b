import { App } from '@capacitor/app';

/** Runs each time the user comes back to the app; gives what ends that. */
export function onResume(run: () => void): () => void {
  const listener = App.addListener('resume', run);
  return () => void listener.then((one) => one.remove());
}

/** Runs each time the app goes to the background, where the phone may end it; gives what ends that. */
export function onPause(run: () => void): () => void {
  const listener = App.addListener('pause', run);
  return () => void listener.then((one) => one.remove());
}

let back = Promise.resolve();
onPause(() => {
  back = new Promise((resolve) => {
    const stop = onResume(() => {
      stop();
      resolve();
    });
  });
});

/** Resolves when the user has the app in front of him: what is shown in the background he may never see. */
export function inFront(): Promise<void> {
  return back;
}
