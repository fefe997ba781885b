import { inject, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import {
  AngularDelegate,
  Config,
  ConfigToken,
  provideComponentInputBinding,
} from '@ionic/angular/common';
import { NavController } from '@ionic/angular/nav-controller';
import { initialize, iosTransitionAnimation } from '@ionic/core/components';
import { dropEarlyTaps } from './early-taps';
import { PageStack } from './page-stack';
import { correctForScreenReaders } from './screen-reader';

/** Ionic's own `provideIonicAngular` without modals and popovers: these load with the first screen that opens one. */
export function provideIonic() {
  return makeEnvironmentProviders([
    {
      provide: ConfigToken,
      useValue: {
        mode: 'ios',
        backButtonText: '',
        // Without it a modal's inputs would overwrite the signals that hold them.
        useSetInputAPI: true,
        // Ionic would load its own only after it has drawn the page, which then appears a moment later.
        navAnimation: iosTransitionAnimation,
      },
    },
    provideAppInitializer(() => {
      // Shows the elements, which Ionic's styles hide until then.
      document.documentElement.classList.add('ion-ce');
      initialize(inject(ConfigToken));
      correctForScreenReaders();
      // The tests, which go without animations, are quicker than any user.
      if (inject(Config).getBoolean('animated', true)) dropEarlyTaps();
    }),
    { provide: NavController, useClass: PageStack },
    provideComponentInputBinding(),
    AngularDelegate,
  ]);
}
