import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join } from 'node:path';
import { guideHeaders } from '../support/service.ts';

const types: Record<string, string> = {
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.mjs': 'text/javascript',
  '.css': 'text/css',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
};

/** Serves a build as `docs/deployment.md` describes it, with no service beside it. `settings` go into its settings file. */
export async function serveSite(outDir: string, settings: Record<string, string>) {
  const overrides = Object.entries(settings).map(([name, value]) => `var ${name} = ${JSON.stringify(value)};\n`);
  /** The addresses that were answered with the page. */
  const pageRequests: string[] = [];
  const headers = new Headers(guideHeaders());
  const server = createServer(async (request, response) => {
    response.setHeaders(headers);
    const { pathname } = new URL(request.url!, 'http://site');
    const file = await readFile(join(outDir, pathname)).catch(() => undefined);
    if (file) {
      response.setHeader('Content-Type', types[extname(pathname)] ?? 'application/octet-stream');
      if (pathname.startsWith('/assets/')) response.setHeader('Cache-Control', 'public, max-age=31536000, immutable');
      response.end(pathname === '/config/ssourl.js' ? file + overrides.join('') : file);
    } else if (pathname.startsWith('/assets/')) {
      response.writeHead(404).end();
    } else {
      pageRequests.push(pathname);
      response.setHeader('Content-Type', 'text/html');
      response.end(await readFile(join(outDir, 'index.html')));
    }
  });
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening));

  return {
    // another host name than the service's, so that the browser treats the two as different sites
    origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    pageRequests,
    stop() {
      server.closeAllConnections();
      server.close();
    },
  };
}
