import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { vi } from 'vitest';
import { keyValueStore } from '../platform/key-value-store';
import { repeatLost } from './server/repeat-lost';
import { httpLayer } from './session/http-layer';

/** For tests that answer in the server's place. */
export const serverProviders = [
  provideHttpClient(withInterceptors([repeatLost, httpLayer])),
  provideHttpClientTesting(),
  provideIonicAngular(),
  provideRouter([{ path: '**', children: [] }]),
];

/** For tests that look at what stays on the phone. */
export function phoneStore(): Map<string, unknown> {
  const stored = new Map<string, unknown>();
  vi.spyOn(keyValueStore, 'keys').mockImplementation(async () => [...stored.keys()]);
  vi.spyOn(keyValueStore, 'get').mockImplementation(async (key) => stored.get(key) as never);
  vi.spyOn(keyValueStore, 'set').mockImplementation(
    async (key, value) => void stored.set(key, value),
  );
  vi.spyOn(keyValueStore, 'remove').mockImplementation(async (key) => void stored.delete(key));
  return stored;
}
