import { rmSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { build, preview } from 'vite';
import type { TestProject } from 'vitest/node';

declare module 'vitest' {
  interface ProvidedContext {
    /** Origin of the served application. */
    origin: string;
    /** Path of the browser to drive. */
    chromium: string;
  }
}

/** Builds the application as it ships and serves it, with the local service, on a free port. */
export default async function serve({ provide }: TestProject): Promise<() => Promise<void>> {
  const outDir = `node_modules/.cache/journeys-${process.pid}`;
  await build({ configLoader: 'bundle', logLevel: 'error', build: { outDir } });
  const server = await preview({
    configLoader: 'bundle',
    logLevel: 'error',
    build: { outDir },
    preview: { port: 0, strictPort: false },
  });
  provide('origin', `http://localhost:${(server.httpServer.address() as AddressInfo).port}`);
  return async () => {
    if ('closeAllConnections' in server.httpServer) server.httpServer.closeAllConnections();
    await server.close();
    rmSync(outDir, { recursive: true, force: true });
  };
}
