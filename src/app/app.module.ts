import { provideHttpClient, withInterceptors, withXhr } from '@angular/common/http';
import {
  ApplicationRef,
  ErrorHandler,
  inject,
  NgModule,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
} from '@angular/core';
import { BrowserModule } from '@angular/platform-browser';
import { RouteReuseStrategy, RouterModule, UrlSerializer } from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { App } from './app';
import { routes } from './app.routes';
import { repeatLost } from './core/server/repeat-lost';
import { httpLayer } from './core/session/http-layer';
import { StartupService } from './core/session/startup.service';
import { AppErrorHandler } from './core/start/error-handler';
import { provideIonic } from './core/start/ionic';
import { PreloadLater } from './core/start/preload-later';
import { AppUrlSerializer } from './core/start/url-serializer';

@NgModule({
  imports: [BrowserModule, RouterModule.forRoot(routes, { preloadingStrategy: PreloadLater })],
  providers: [
    provideIonic(),
    // The other way of calling tells nothing of an upload's progress.
    provideHttpClient(withXhr(), withInterceptors([repeatLost, httpLayer])),
    provideAppInitializer(() => inject(StartupService).init()),
    // Brings what fails in a promise to the error handler too.
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useClass: AppErrorHandler },
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: UrlSerializer, useClass: AppUrlSerializer },
  ],
})
export class AppModule {
  ngDoBootstrap(app: ApplicationRef): void {
    app.bootstrap(App);
  }
}
