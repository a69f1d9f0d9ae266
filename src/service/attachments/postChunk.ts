import { Version } from '#app/settings';
import { currentSessionToken } from '../session/storedSession';
import { failure, type ResponseStatus } from '../transport/answer';
import { MessagingAPI } from '../transport/MessagingAPI';
import { parseUploadUri } from './parseUploadUri';

export interface ChunkPost {
  /** The chunk's `uploadUri`. */
  address: string;
  bytes: Blob;
  /** The form fields that follow the bytes, in order. */
  fields: Record<string, string | number>;
  signal?: AbortSignal;
  /** Receives the share of the request body that has been sent, from 0 to 1. */
  onProgress?(share: number): void;
}

export interface ChunkResponse {
  /** The HTTP status; 0 if the connection failed or the post was aborted. */
  status: number;
  /** Present if the service did not accept the chunk. */
  responseStatus?: ResponseStatus;
}

/** Posts one chunk as a multipart form. Uses `XMLHttpRequest`, because `fetch` reports no upload progress. */
export function postChunk({ address, bytes, fields, signal, onProgress }: ChunkPost): Promise<ChunkResponse> {
  if (signal?.aborted) return Promise.resolve({ status: 0, ...failure(0, 'abort') });
  const form = new FormData();
  form.append('upload', bytes);
  for (const [name, value] of Object.entries(fields)) form.append(name, `${value}`);

  return new Promise((resolve) => {
    const request = new XMLHttpRequest();
    const abort = () => request.abort();
    request.open('POST', targetOf(address));
    request.withCredentials = true;
    request.setRequestHeader('Accept', 'application/json');
    const token = currentSessionToken();
    if (token) request.setRequestHeader('X-vp-session-token', token);
    request.setRequestHeader('x-vp-client-name', 'WebApp');
    request.setRequestHeader('x-vp-client-version', Version.VERSION);
    request.upload.onprogress = ({ loaded, total }) => total > 0 && onProgress?.(loaded / total);
    request.onloadend = () => {
      signal?.removeEventListener('abort', abort);
      resolve(responseOf(request, signal));
    };
    signal?.addEventListener('abort', abort);
    request.send(form);
  });
}

/** An address without a host is on the portal's API server, which need not be the one that served the page. */
function targetOf(address: string): string {
  if (!/^\/(?!\/)/.test(address)) return parseUploadUri(address);
  const [apiOrigin = ''] = /^https?:\/\/[^/]+/i.exec(MessagingAPI.vpsUrl) ?? [];
  return apiOrigin + address;
}

function responseOf({ status, statusText, responseText }: XMLHttpRequest, signal?: AbortSignal): ChunkResponse {
  if (status >= 200 && status < 300 && !isWebPage(responseText)) return { status };
  if (status === 0) return { status, ...failure(0, signal?.aborted ? 'abort' : 'error') };
  return { status, responseStatus: errorIn(responseText) ?? failure(status, statusText).responseStatus };
}

/** A proxy's block page, or a web server's page for unknown paths, may come with status 200. It stored nothing. */
const isWebPage = (body: string): boolean => /^\s*<(!doctype\s+)?html\b/i.test(body);

function errorIn(body: string): ResponseStatus | undefined {
  try {
    return JSON.parse(body).responseStatus;
  } catch {
    return undefined;
  }
}
