import { type Failure, failure } from '../transport/answer';

/** The normalised reply of the portal's older command interface. */
export interface LegacyRpcResult<T = unknown> {
  success: boolean;
  /** 0 for a success, -1 for an unreadable reply, -500 for none; else the service's own. */
  errCode: number | string;
  errDesc: string;
  /** The command that was answered, as far as the reply tells. */
  command: string | false;
  /** Dates in it are texts: "new Date(", the milliseconds and ")". */
  data?: T | undefined;
}

/** The older codes for an expired session, for no reply and for an unreadable one, as everybody else knows them. */
const codes: Record<string, string | number> = { 1001010: '811', '-500': 0, '-1': -1 };

/** A refusal of the older interface in the form of all others. */
export const legacyFailure = ({ errCode, errDesc }: Pick<LegacyRpcResult, 'errCode' | 'errDesc'>): Failure =>
  failure(codes[errCode] ?? String(errCode), errDesc);

export interface LegacyHandle {
  /** The call in flight, which can be aborted. */
  request: AbortController;
  /** The reply as text, or nothing where the request failed. */
  reply: Promise<string | undefined>;
}

type Completion = (result: LegacyRpcResult) => void;

export const K7RequestHandler = {
  /** Reads a reply: JSON, but for dates that stand there as bare constructors. */
  createResponse(reply?: string): LegacyRpcResult {
    if (!reply) return noResult(-500, 'Request failed at server', 'unknown');
    try {
      const { header, data } = JSON.parse(quoteDates(reply));
      const { command, errCode, errDesc } = header;
      if (String(errCode) === '0') return { success: true, errCode: 0, errDesc: '', command, data };
      return { success: false, errCode, errDesc, command, data };
    } catch {
      return noResult(-1, 'Null response returned', false);
    }
  },

  /** Delivers every result. The sign-in replaces it, to see first whether the session has expired. */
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
const dateInNestedJson = /(\\+)("\s*:\s*)(new Date\(-*\d+\))/gi;

/** Puts bare dates in quotes. A text that merely speaks of one stays as it is; a text that is JSON itself is mended too. */
const quoteDates = (reply: string) =>
  reply.replace(textOrDate, (part) => {
    if (!part.startsWith('"')) return `"${part}"`;
    return /^"\s*[{[]/.test(part) ? part.replace(dateInNestedJson, '$1$2$1"$3$1"') : part;
  });
