import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { httpLayer } from './http-layer';
import { repeatLost } from './repeat-lost';

/** For tests that answer in the server's place. */
export const serverProviders = [
  provideHttpClient(withInterceptors([repeatLost, httpLayer])),
  provideHttpClientTesting(),
  provideIonicAngular(),
  provideRouter([{ path: '**', children: [] }]),
];
