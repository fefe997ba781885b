import { signal, type WritableSignal } from '@angular/core';
import type { AbstractControl } from '@angular/forms';

const lastEvents = new WeakMap<AbstractControl, WritableSignal<unknown>>();

/**
 * A form or one of its fields, for templates and `computed`: `live(control).value` is drawn anew with
 * each change, which `control.value` isn't.
 */
export function live<Control extends AbstractControl>(control: Control): Control {
  let lastEvent = lastEvents.get(control);
  if (!lastEvent) {
    const event = signal<unknown>(undefined);
    control.events.subscribe((next) => event.set(next));
    lastEvents.set(control, event);
    lastEvent = event;
  }
  lastEvent();
  return control;
}
