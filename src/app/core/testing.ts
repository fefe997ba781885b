import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { httpLayer } from './http-layer';

/** For tests that answer in the server's place. */
export const serverProviders = [
  provideHttpClient(withInterceptors([httpLayer])),
  provideHttpClientTesting(),
  provideIonicAngular(),
  provideRouter([{ path: '**', children: [] }]),
];
