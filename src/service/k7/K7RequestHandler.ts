import { parseJson } from '#base/parseJson';
import { type Failure, failure } from '../transport/answer';

/** A normalised response of the legacy command API. */
export interface LegacyRpcResult<T = unknown> {
  success: boolean;
  /** 0 for success, -1 for an unparsable response, -500 for no response; otherwise the service's error code. */
  errCode: number | string;
  errDesc: string;
  /** The command named in the response, if any. */
  command: string | false;
  /** Dates are strings in the form "new Date(<milliseconds>)". */
  data?: T | undefined;
}

/** The error code of a portal in maintenance. `UserSession` shows its message. */
export const LEGACY_MAINTENANCE = 1001009;

/** Maps legacy codes (expired session, no response, unparsable response) to those of the current API. */
const codes: Record<string, string | number> = { 1001010: '811', '-500': 0, '-1': -1 };

/** Converts a legacy error to the standard `Failure`. */
export const legacyFailure = ({ errCode, errDesc }: Pick<LegacyRpcResult, 'errCode' | 'errDesc'>): Failure =>
  failure(codes[errCode] ?? String(errCode), errDesc);

export interface LegacyHandle {
  request: AbortController;
  /** The response body, or undefined if the request failed. */
  reply: Promise<string | undefined>;
}

type Completion = (result: LegacyRpcResult) => void;

export const K7RequestHandler = {
  /** Parses a response, which is JSON except that dates are unquoted `new Date(...)` expressions. */
  createResponse(reply?: string): LegacyRpcResult {
    if (!reply) return noResult(-500, 'Request failed at server', 'unknown');
    try {
      const { header, data } = parseJson(quoteDates(reply));
      const { command, errCode, errDesc } = header;
      if (String(errCode) === '0') return { success: true, errCode: 0, errDesc: '', command, data };
      return { success: false, errCode, errDesc, command, data };
    } catch {
      return noResult(-1, 'Null response returned', false);
    }
  },

  /** Hook through which every result passes. `UserSession` wraps it to detect an expired session. */
  onRequestComplete(result: LegacyRpcResult, completion: Completion): void {
    completion(result);
  },

  async handleRequest(handle: LegacyHandle, completion: Completion): Promise<void> {
    K7RequestHandler.onRequestComplete(K7RequestHandler.createResponse(await handle.reply), completion);
  },
};

const noResult = (errCode: number, errDesc: string, command: string | false): LegacyRpcResult => ({
  success: false,
  errCode,
  errDesc,
  command,
});

const textOrDate = /"[^"\\]*(?:\\.[^"\\]*)*"|new Date\(-*\d+\)/gi;
const dateInNestedJson = /(?<!\\)(\\+)("\s*:\s*)(new Date\(-*\d+\))/gi;

/** Quotes bare dates. String values are left unchanged, unless they contain nested JSON. */
const quoteDates = (reply: string) =>
  reply.replace(textOrDate, (part) => {
    if (!part.startsWith('"')) return `"${part}"`;
    return /^"\s*[{[]/.test(part) ? part.replace(dateInNestedJson, '$1$2$1"$3$1"') : part;
  });
