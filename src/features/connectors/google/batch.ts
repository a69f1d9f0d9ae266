import type { ConnectorAnswer } from '#model/mail/ConnectorAnswer';
import type { GoogleBatchResult } from '#model/mail/google';
import { isRefusedForNow, type OutsideRequest, readRecord, refusal } from '../account/send';

const batchBoundary = 'batch_boundary';

/**
 * One multipart request that reads all the paths. Google may refuse some of them for the moment. The request then counts as
 * refused, and its repetition asks for those only.
 */
export function batchRequest(url: string, paths: string[]): OutsideRequest {
  const data: GoogleBatchResult<object>['data'] = [];
  let unread = [...paths.keys()];
  const partOf = (index: number) => `--${batchBoundary}\nContent-Type: application/http\n\nGET ${paths[index]}\n\n`;
  return {
    url,
    method: 'POST',
    headers: { 'Content-Type': `multipart/mixed; boundary=${batchBoundary}` },
    body: () => `${unread.map(partOf).join('')}--${batchBoundary}--\n`,
    async read(response) {
      const batch = await readBatch(response);
      if (batch.error) return batch;
      for (const [place, index] of unread.entries())
        data[index] = batch.data[place] ?? refusal(502, 'The response is incomplete.');
      unread = unread.filter((index) => isRefusedForNow(data[index]!));
      const [refused] = unread.map((index) => data[index]!);
      return refused ?? { ...batch, data };
    },
  };
}

/** Splits a batch response. Google reports an expired token in each part, which counts as a rejection of the whole. */
export async function readBatch(response: Response): Promise<ConnectorAnswer<GoogleBatchResult<object>>> {
  const boundary = /boundary="?([^";]+)/.exec(response.headers.get('Content-Type') ?? '')?.[1];
  if (!boundary) return refusal(502, 'The response is not a batch.');
  const parts = (await response.text()).split(`--${boundary}`).slice(1, -1);
  const data = await Promise.all(parts.map(readPart));
  const isRejected = data.length > 0 && data.every(({ error }) => error?.code === 401);
  return isRejected ? refusal(401, 'The token was rejected.') : { status: response.status, data };
}

/** A part has its own headers, then the inner response's status line and headers, then the body. */
function readPart(part: string): Promise<ConnectorAnswer<object>> {
  const [, head = '', ...body] = part.split(/\r?\n\r?\n/);
  const status = Number(/^HTTP\/\S+ (\d+)/.exec(head)?.[1] ?? 502);
  const headers = [...head.matchAll(/^([\w-]+): (.*)$/gm)].map(([, name, value]): [string, string] => [name!, value!]);
  return readRecord(new Response(body.join('\n\n').trim() || null, { status, headers }));
}
