import { readFileSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { build, type InlineConfig, type Plugin, preview } from 'vite';

/** A method and a path, written as in the service's route tables: `'GET /mails?to=a@b.example'`. */
type Route = `${'GET' | 'POST' | 'PUT' | 'DELETE'} /${string}`;

// biome-ignore lint/suspicious/noExplicitAny: a test reads the members that it expects
type Json = any;

export interface Service {
  origin: string;
  /** Calls the control interface (see `portal/README.md`) and returns its JSON. Throws if the call is refused. */
  control<T = Json>(route: Route, body?: object): Promise<T>;
  /** Calls the API of the portal `acme` and returns its JSON, which may be a refusal. */
  api<T = Json>(route: Route, body?: object, sessionToken?: string): Promise<T>;
  stop(): Promise<void>;
}

const quiet = { configLoader: 'bundle', logLevel: 'error' } as const;

/** The headers that the example in the deployment guide sends with each file. The phone app runs on `https://localhost`. */
export function guideHeaders(): Record<string, string> {
  const guide = readFileSync('docs/deployment.md', 'utf8').replace("ancestors 'self'", '$& https://localhost');
  return Object.fromEntries([...guide.matchAll(/add_header (\S+) "(.+)" always;/g)].map(([, ...header]) => header));
}

/** Builds the application for production. `config` overrides `vite.config.ts`. */
export async function buildApp(config: InlineConfig): Promise<void> {
  // Vitest sets NODE_ENV to "test", for which Vite would make a development build.
  const { NODE_ENV = 'production' } = process.env;
  process.env.NODE_ENV = 'production';
  try {
    await build({ ...quiet, ...config });
  } finally {
    process.env.NODE_ENV = NODE_ENV;
  }
}

/** Serves the build in `outDir` with a new local service, on a free port. */
export async function startService(outDir: string, ...plugins: Plugin[]): Promise<Service> {
  const options = { port: 0, strictPort: false, headers: guideHeaders() };
  const server = await preview({ ...quiet, plugins, build: { outDir }, preview: options });
  // After a pause of the busy test process, a request would reuse a connection that the service has just closed.
  if ('keepAliveTimeout' in server.httpServer) server.httpServer.keepAliveTimeout = 0;
  const origin = `http://localhost:${(server.httpServer.address() as AddressInfo).port}`;

  function send(base: string, route: Route, body?: object, sessionToken = ''): Promise<Response> {
    const [method, ...path] = route.split(' ');
    return fetch(origin + base + path.join(' '), {
      method,
      headers: { 'Content-Type': 'application/json', 'X-vp-session-token': sessionToken },
      body: body && JSON.stringify(body),
    });
  }

  return {
    origin,
    async control(route, body) {
      const response = await send('/control', route, body);
      if (!response.ok) throw new Error(`${route} was refused: ${await response.text()}`);
      return response.json();
    },
    api: async (route, body, sessionToken) => (await send('/svc/acme/api/v1', route, body, sessionToken)).json(),
    async stop() {
      if ('closeAllConnections' in server.httpServer) server.httpServer.closeAllConnections();
      await server.close();
    },
  };
}
