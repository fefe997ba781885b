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
import { AppErrorHandler } from './core/error-handler';
import { httpLayer } from './core/http-layer';
import { provideIonic } from './core/ionic';
import { PreloadLater } from './core/preload-later';
import { repeatLost } from './core/repeat-lost';
import { StartupService } from './core/startup.service';
import { AppUrlSerializer } from './core/url-serializer';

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
