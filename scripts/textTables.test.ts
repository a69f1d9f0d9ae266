import { resolve } from 'node:path';
import { createServer } from 'vite';
import { expect, it, onTestFinished, vi } from 'vitest';
import { textTables } from './textTables.ts';

it('reloads the page of the development server when a text changes', async () => {
  const server = await createServer({
    configFile: false,
    plugins: [textTables()],
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, ws: false, watch: null },
  });
  onTestFinished(() => server.close());
  const send = vi.spyOn(server.environments.client!.hot, 'send');
  server.watcher.emit('change', resolve('src/locale/de/view.ts'));
  await expect.poll(() => send.mock.calls).toContainEqual([{ type: 'full-reload' }]);
});
