import { parseJson } from '#base/parseJson';
import type { ConnectorAnswer } from '#model/mail/ConnectorAnswer';
import type { GoogleBatchResult } from '#model/mail/google';
import { type OutsideRequest, refusal } from '../account/send';

const batchBoundary = 'batch_boundary';

/** One multipart request that reads all the URLs. */
export function batchRequest(endpoint: string, urls: string[]): OutsideRequest {
  const parts = urls.map((url) => `--${batchBoundary}\nContent-Type: application/http\n\nGET ${url}\n\n`);
  return {
    url: endpoint,
    method: 'POST',
    headers: { 'Content-Type': `multipart/mixed; boundary=${batchBoundary}` },
    body: `${parts.join('')}--${batchBoundary}--\n`,
    read: readBatch,
  };
}

/** Splits a batch response. Google reports an expired token in each part, which counts as a rejection of the whole. */
export async function readBatch(response: Response): Promise<ConnectorAnswer<GoogleBatchResult<object>>> {
  const boundary = /boundary="?([^";]+)/.exec(response.headers.get('Content-Type') ?? '')?.[1];
  if (!boundary) return refusal(502, 'The response is not a batch.');
  const data = (await response.text()).split(`--${boundary}`).slice(1, -1).map(readPart);
  const isRejected = data.length > 0 && data.every(({ error }) => error?.code === 401);
  return isRejected ? refusal(401, 'The token was rejected.') : { status: response.status, data };
}

/** A part has its own headers, then the inner response's status line and headers, then the body. */
function readPart(part: string): ConnectorAnswer<object> {
  const [, head = '', ...body] = part.split(/\r?\n\r?\n/);
  const status = Number(/^HTTP\/\S+ (\d+)/.exec(head)?.[1] ?? 502);
  const text = body.join('\n\n').trim();
  try {
    const record = parseJson(text);
    if (record.error || status < 400) return record;
  } catch {
    // Reported below, like a refusal without an error record.
  }
  return refusal(status < 400 ? 502 : status, text);
}
