import { phoneStore } from './app/core/testing';

// For machines that are slow, or busy with other work.
const patience = 30_000;
vi.setConfig({ testTimeout: 2 * patience });
const { waitFor, waitUntil } = vi;
vi.waitFor = (callback, options = patience) => waitFor(callback, options);
vi.waitUntil = (callback, options = patience) => waitUntil(callback, options);

// What jsdom lacks: the phone's database, and sizes.
beforeEach(() => void phoneStore());
globalThis.ResizeObserver = class {
  observe() {}
  unobserve() {}
  disconnect() {}
};

// What a test has left waiting would find no page any more.
const timers = new Set<ReturnType<typeof setTimeout>>();
const start = globalThis.setTimeout;
globalThis.setTimeout = ((...call: Parameters<typeof start>) => {
  const timer = start(...call);
  timers.add(timer);
  return timer;
}) as typeof start;
afterAll(() => timers.forEach(clearTimeout));
