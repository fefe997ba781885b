import { signal } from '@angular/core';
import { Utils } from './utils';

const day = signal(Utils.getYMD());

/** The day, as "2026-12-31"; templates and effects that read it run again at midnight. */
export function today(): string {
  day();
  return Utils.getYMD();
}

const update = () => day.set(Utils.getYMD());
setInterval(update, 60_000);
// Timers stand still while the phone sleeps.
document.addEventListener('visibilitychange', update);
