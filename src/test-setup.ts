// For machines that are slow, or busy with other work.
vi.setConfig({ testTimeout: 60_000 });
const { waitFor } = vi;
vi.waitFor = (callback, options = 30_000) => waitFor(callback, options);
