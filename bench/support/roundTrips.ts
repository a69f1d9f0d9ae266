import { createServer, request as forward } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import type { Locator } from 'playwright-core';

/** Milliseconds without a new request after which the page counts as waiting for responses. */
const quietTime = 700;

export interface CountingProxy {
  origin: string;
  /** Starts `action`, and returns the requests of each round trip until `goal` is visible or, if `isGone`, has gone. */
  roundTrips(action: () => Promise<unknown>, goal: Locator, isGone?: boolean): Promise<string[][]>;
  stop(): void;
}

/**
 * A proxy that counts consecutive round trips: it holds all requests until the page is quiet, then lets them go
 * together. Playwright's own interception would turn off the HTTP cache.
 */
export async function startCountingProxy(target: string): Promise<CountingProxy> {
  let held: Array<{ name: string; send(): void }> | undefined;
  let lastActivity = 0;

  const server = createServer((request, response) => {
    const { method, url = '', headers } = request;
    const send = () => {
      const upstream = forward(target + url, { method, headers }, (answer) => {
        answer.on('end', () => (lastActivity = Date.now()));
        answer.pipe(response.writeHead(answer.statusCode ?? 502, answer.headers));
      });
      request.pipe(upstream.on('error', () => response.destroy()));
    };
    lastActivity = Date.now();
    if (held) held.push({ name: `${method} ${url.split('?')[0]}`, send });
    else send();
  });
  await new Promise<void>((listening) => server.listen(0, listening));

  async function untilQuiet(): Promise<void> {
    lastActivity = Date.now();
    while (Date.now() - lastActivity < quietTime) await wait(50);
  }

  async function roundTrips(action: () => Promise<unknown>, goal: Locator, isGone = false): Promise<string[][]> {
    await untilQuiet();
    const trips: string[][] = [];
    held = [];
    let isFinished = false;
    const finished = action()
      .then(() => goal.waitFor({ state: isGone ? 'detached' : 'visible' }))
      .finally(() => (isFinished = true));
    // a failure is thrown below, once the held requests are released
    finished.catch(() => {});
    while (!isFinished) {
      await untilQuiet();
      const requests = held.splice(0);
      if (!isFinished && requests.length > 0) trips.push(requests.map(({ name }) => name));
      for (const { send } of requests) send();
    }
    held = undefined;
    await finished;
    return trips;
  }

  return {
    origin: `http://localhost:${(server.address() as AddressInfo).port}`,
    roundTrips,
    stop: () => server.close().closeAllConnections(),
  };
}
