import { vi } from 'vitest';

export const json = (record: unknown, status = 200): Response => Response.json(record, { status });

/** Stands in for the network in tests: answers every request, and keeps what was asked. */
export function stubFetch(answer: (request: Request) => Response | Promise<Response> = () => json({})): Request[] {
  const asked: Request[] = [];
  vi.stubGlobal('fetch', async (address: string, options: RequestInit) => {
    const request = new Request(address, options);
    asked.push(request);
    const aborted = new Promise<never>((_, reject) =>
      request.signal.addEventListener('abort', () => reject(request.signal.reason)),
    );
    return Promise.race([answer(request), aborted]);
  });
  return asked;
}
