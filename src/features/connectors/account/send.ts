import { vent } from '#base/bus';
import { fetchPrivate } from '#base/fetchPrivate';
import { parseJson } from '#base/parseJson';
import type { ConnectorAnswer, ConnectorFailure, StatusAnswer } from '#model/mail/ConnectorAnswer';

export interface OutsideRequest {
  /** Build it with the `path` tag, so that each id is one segment. */
  url: string;
  method?: string;
  headers?: Record<string, string>;
  /** The body: a record sent as JSON, fields sent as a form, or text or bytes whose type is in `headers`. */
  json?: object;
  form?: Record<string, string>;
  /** A function is called for each repetition. */
  body?: string | Blob | (() => string);
  /** Aborts when nobody needs the answer any more. The request is then not sent, if it still waits for its turn. */
  signal?: AbortSignal;
  /** Reads a successful response that is not JSON. May return a failure. */
  read?(response: Response): Promise<object>;
}

export interface BytesAnswer extends Omit<StatusAnswer, 'data'> {
  data: Blob;
}

/** Milliseconds to wait for the response, and then for each further part of its body. */
const timeout = 60_000;
/** Bytes per millisecond. A draft's files are uploaded in one request, which may take minutes. */
const slowestUpload = 50;

const statusOf = ({ status, statusText }: Response) => ({ status, text: statusText });

export const readText = async (response: Response): Promise<StatusAnswer> => ({
  ...statusOf(response),
  data: await response.text(),
});

export const readBytes = async (response: Response): Promise<BytesAnswer> => ({
  ...statusOf(response),
  data: await response.blob(),
});

export const refusal = (code: string | number, message: string): ConnectorFailure => ({ error: { code, message } });

/** A request without a response: "abort" if its connection was ended meanwhile, else "timeout". */
export const unanswered = (message: 'abort' | 'timeout'): ConnectorFailure => ({
  ...refusal(0, message),
  responseStatus: { errorCode: 0, message },
});

/** Whether the provider has refused the request only for the moment. It has not carried it out then. */
export const isRefusedForNow = (answer: ConnectorAnswer<unknown>): boolean =>
  answer.error !== undefined && answer.retryAfter !== undefined;

/** Whether the server is out of reach or overloaded, which says nothing about the token or the requested item. */
export const isOutage = ({ responseStatus, status = 0 }: ConnectorFailure): boolean =>
  responseStatus ? responseStatus.errorCode === 0 : status >= 500 || status === 429;

/** Whether a URL has a "." or ".." segment, with which an id from the route could reach another path. */
export const hasDotSegment = (url: string): boolean => /\/\.\.?(\/|$)/.test(url.split('?')[0]!);

/** Sends a request to a provider. Never rejects: every outcome is a record, and a failure has `error`. */
export async function send<T = StatusAnswer>(
  request: OutsideRequest,
  signal?: AbortSignal,
): Promise<ConnectorAnswer<T>> {
  if (hasDotSegment(request.url)) return refusal(400, 'The id is not valid.');
  if (signal?.aborted || request.signal?.aborted) return unanswered('abort');
  const init = initOf(request);
  const sending = new AbortController();
  const abort = () => sending.abort();
  const size = init.body instanceof Blob ? init.body.size : (init.body?.length ?? 0);
  let timer = setTimeout(abort, timeout + size / slowestUpload);
  const restartTimer = () => {
    clearTimeout(timer);
    timer = setTimeout(abort, timeout);
  };
  signal?.addEventListener('abort', abort);
  try {
    const response = observeBody(await fetchPrivate(request.url, { ...init, signal: sending.signal }), restartTimer);
    const answer = await (response.ok && request.read ? request.read(response) : readRecord(response));
    return signal?.aborted ? unanswered('abort') : (answer as ConnectorAnswer<T>);
  } catch {
    if (!sending.signal.aborted) vent.pub('assign:offline:status');
    return unanswered(signal?.aborted ? 'abort' : 'timeout');
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener('abort', abort);
  }
}

/** Calls `onProgress` at once, and with each part of the body that arrives. */
function observeBody(response: Response, onProgress: () => void): Response {
  onProgress();
  if (!response.body || response.status === 204) return response;
  const observer = new TransformStream<Uint8Array, Uint8Array>({
    transform(part, output) {
      onProgress();
      output.enqueue(part);
    },
  });
  return new Response(response.body.pipeThrough(observer), response);
}

function initOf({ method = 'GET', headers, json, form, body, read }: OutsideRequest) {
  const given = typeof body === 'function' ? body() : body;
  const type = form ? 'application/x-www-form-urlencoded' : 'application/json';
  const all = new Headers({ 'Content-Type': type });
  if (read !== readBytes) all.set('Accept', 'application/json');
  for (const [name, value] of Object.entries(headers ?? {})) all.set(name, value);
  return {
    method,
    headers: all,
    body: form ? `${new URLSearchParams(form)}` : json ? JSON.stringify(json) : given,
  };
}

export async function readRecord<T>(response: Response): Promise<ConnectorAnswer<T>> {
  const plain = await readText(response);
  const record: { error?: unknown } = parseRecord(plain.data) ?? { ...plain, error: undefined };
  if (response.ok && !record.error) return record as ConnectorAnswer<T>;
  // An OAuth endpoint's `error` is a text, and a gateway's error page has none.
  const details = typeof record.error === 'object' ? record.error : record.error && { message: record.error };
  const { status, statusText } = response;
  const error = { code: status, message: statusText, ...(details as object) };
  // An overloaded service says when to come back. Google also answers 403 when too many requests come at once.
  const isOverloaded = status === 503 && response.headers.has('Retry-After');
  const isBusy = status === 429 || isOverloaded || /rateLimitExceeded/i.test(plain.data ?? '');
  const retryAfter = isBusy ? Number(response.headers.get('Retry-After')) * 1000 || 0 : undefined;
  return { ...record, status, error, retryAfter };
}

function parseRecord(text = ''): object | undefined {
  try {
    const value = parseJson(text);
    return typeof value === 'object' && value !== null ? value : undefined;
  } catch {
    return undefined;
  }
}
