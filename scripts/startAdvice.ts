import { existsSync } from 'node:fs';
import type { Plugin, PreviewServer, ViteDevServer } from 'vite';

const settings = 'automation.local.json';

/** Says what to do about a taken port, for which Vite prints a stack trace. */
function watchPort({ httpServer }: ViteDevServer | PreviewServer): void {
  httpServer?.once('error', ({ code, port }: NodeJS.ErrnoException & { port?: number }) => {
    if (code !== 'EADDRINUSE' || !port) return;
    console.error(
      `Port ${port} is in use. Choose another: PORT=${port + 1} npm run ${process.env.npm_lifecycle_event}`,
    );
    process.exit(1);
  });
}

/** Tells a developer in one line what a server needs to start, or to be of use. */
export const startAdvice = (): Plugin => ({
  name: 'start-advice',
  configurePreviewServer: watchPort,
  configureServer(server) {
    watchPort(server);
    if (server.config.mode === 'automation' && !existsSync(settings)) {
      server.config.logger.warn(`To be signed in, copy automation.example.json to ${settings}.`);
    }
  },
});
