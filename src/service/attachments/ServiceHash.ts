import { App } from '#app/App';
import '#app/preferences/preferences';
import { Version } from '#app/settings';
import { vent } from '#base/bus';
import { type Answer, failure } from '../transport/answer';
import { type OperationEvents, operation, service } from '../transport/operation';
import { path } from '../transport/path';
import { parseUploadUri } from './parseUploadUri';

/** How the service wants a file sent whose digests it is to compute. */
export interface HashCalculation {
  /** Names the calculation from now on. */
  hashToken: string;
  chunks: HashChunk[];
}

export interface HashChunk {
  chunkNumber: number;
  byteStartIndex: number;
  /** The first byte that is not part of it. */
  byteEndIndex: number;
  uploadUri: string;
}

/** One digest of a file, by which the file can be searched for. */
export interface HashResult {
  hashAlgorithm: 'SHA2_256' | 'SHA2_512' | 'SHA3_256' | 'SHA3_512';
  hashValue: string;
}

interface ChunkUpload {
  hashToken: string;
  chunkNumber: number;
  blob: Blob;
  /** The chunk's `uploadUri`. */
  url: string;
}

type UploadCallback = (answer: Answer<object>) => void;

const hashOperations = {
  preCreateHashCalculation: operation<HashCalculation>()(
    'api:precreate:hash:calculation',
    ({ totalBytesLength }: { totalBytesLength: number }) => ({
      method: 'POST',
      path: '/hash',
      json: { totalBytesLength },
    }),
  ),
  getHashCalculation: operation<{ results: HashResult[] }>()(
    'api:get:hash:calculation',
    ({ hashToken }: { hashToken: string }) => ({ path: path`/hash/${hashToken}`, query: { hashToken } }),
  ),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof hashOperations> {
    'api:upload:hash:calculation:chunk': [chunk: ChunkUpload, callback?: UploadCallback];
  }
}

/** Posts a chunk. A digest of what did not arrive would prove nothing, so the callback hears of every failure. */
async function uploadHashCalculationChunk(chunk: ChunkUpload, callback?: UploadCallback): Promise<void> {
  callback?.(await post(chunk));
}

async function post({ hashToken, chunkNumber, blob, url }: ChunkUpload): Promise<Answer<object>> {
  const form = new FormData();
  // a file of its own would tell its name and type
  form.append('upload', new Blob([blob], { type: 'application/octet-stream' }));
  form.append('hashToken', hashToken);
  form.append('chunkNumber', String(chunkNumber));
  const token = App.getPref().token || App.sessionToken;
  const headers = {
    ...(token && { 'X-vp-session-token': token }),
    'x-vp-client-name': 'WebApp',
    'x-vp-client-version': Version.VERSION,
  };
  try {
    const { ok, status, statusText } = await fetch(parseUploadUri(url), {
      method: 'POST',
      headers,
      body: form,
      credentials: 'include',
    });
    return ok ? {} : failure(status, statusText);
  } catch {
    return failure(0, 'error');
  }
}

const hashes = service(hashOperations);

/** Lets the service compute the digests of a file on the user's disk. */
export const ServiceHash = {
  ...hashes,
  uploadHashCalculationChunk,

  bind(): void {
    hashes.bind();
    vent.on('api:upload:hash:calculation:chunk', uploadHashCalculationChunk);
  },

  unbind(): void {
    hashes.unbind();
    vent.off('api:upload:hash:calculation:chunk', uploadHashCalculationChunk);
  },
};
