import { InjectionToken } from '@angular/core';
import { Utils } from '../../core/texts/utils';

/** What the picker of an empty time begins with: the phone's time, unless a module has its own clock. */
export const proposedTime = new InjectionToken('proposed time', {
  factory: () => () => Utils.getYMDHMS(),
});
