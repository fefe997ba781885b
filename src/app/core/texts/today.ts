import { signal } from '@angular/core';
import { Utils } from './utils';

const day = signal(Utils.getYMD());

/** The day, as "2026-12-31"; templates and effects that ask for it follow midnight. */
export function today(): string {
  day();
  return Utils.getYMD();
}

const look = () => day.set(Utils.getYMD());
setInterval(look, 60_000);
// A phone that sleeps stops the clock.
document.addEventListener('visibilitychange', look);
