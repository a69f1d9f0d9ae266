import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, beforeEach } from 'vitest';
import { createPortal } from '../service.ts';

interface Options {
  token?: string;
  headers?: Record<string, string>;
}

/** Starts a local service for the test file, resets it before each test, and returns an HTTP client for it. */
export function useService() {
  const server: Server = createServer((request, response) =>
    portal(request, response, () => response.writeHead(404).end()),
  );
  // After a pause of the busy test process, a request would reuse a connection that the service has just closed.
  server.keepAliveTimeout = 0;
  const portal = createPortal(server);
  let origin = '';

  const send = (method: string, path: string, body?: unknown, { token, headers }: Options = {}) =>
    fetch(origin + path, {
      method,
      redirect: 'manual',
      headers: { 'Content-Type': 'application/json', ...(token && { 'X-vp-session-token': token }), ...headers },
      body: body === undefined || typeof body === 'string' ? body : JSON.stringify(body),
    });

  // biome-ignore lint/suspicious/noExplicitAny: tests access arbitrary response fields
  const call = async (method: string, path: string, body?: unknown, options?: Options): Promise<any> =>
    (await send(method, path, body, options)).json();

  beforeAll(async () => {
    await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
    origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  });
  beforeEach(() => call('POST', '/control/reset'));
  afterAll(() => {
    server.closeAllConnections();
    server.close();
  });

  return {
    origin: () => origin,
    send,
    call,
    async signIn(username = 'professional@acme.example', password = 'Quorvel-1'): Promise<string> {
      return (await call('POST', '/svc/acme/api/v1/login', { username, password })).sessionToken;
    },
    /** The first query parameter, as name and value, of the link in the last email to an address. */
    async mailed(to: string): Promise<[string, string]> {
      const mails = await call('GET', `/control/mails?to=${to}`);
      return [...new URL(mails.at(-1).link).searchParams][0]!;
    },
  };
}
