/*
 * Replaces the network in tests: each call becomes a real Request, is recorded, and gets the
 * callback's answer unless its signal aborts first.
 */
import { vi } from 'vitest';

export const json = (record: unknown, status = 200): Response => Response.json(record, { status });

/** Replaces `fetch` with `answer`. Returns the array in which requests are recorded. */
export function stubFetch(answer: (request: Request) => Response | Promise<Response> = () => json({})): Request[] {
  const requests: Request[] = [];
  vi.stubGlobal('fetch', async (address: string, options: RequestInit) => {
    const request = new Request(address, options);
    requests.push(request);
    // Rejects with the signal's own reason, so even an answer that never settles ends on abort or
    // timeout.
    const aborted = new Promise<never>((_, reject) =>
      request.signal.addEventListener('abort', () => reject(request.signal.reason)),
    );
    return Promise.race([answer(request), aborted]);
  });
  return requests;
}
