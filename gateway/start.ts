import { serve } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { once } from 'node:events';
import { existsSync, readdirSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { router } from './router.ts';

// A new resource is a new file in the folder; there is no list to keep.
for (const file of readdirSync(new URL('./api/', import.meta.url))) await import(`./api/${file}`);

router.all('/api/*', (context) => {
  console.warn('not built:', context.req.method, context.req.path);
  return context.notFound();
});

// The built app, so that a browser test needs one address only.
const root = process.env['APP_FOLDER'] ?? 'dist/dev/browser';
if (existsSync(root)) {
  router.get('*', serveStatic({ root }), serveStatic({ root, path: 'index.html' }));
}

/** Port 0 takes a free one. */
export async function startGateway(port: number) {
  const server = serve({ fetch: router.fetch, port, hostname: 'localhost' });
  await once(server, 'listening');
  const { port: taken } = server.address() as AddressInfo;
  return { url: `http://localhost:${taken}`, close: () => server.close() };
}
