const exponentOf = (bytes: number) => Math.floor(Math.log2(bytes) / 10);

/** The size of a file: "1.50 KB" when short, else "1.50 KiB". */
export function convertBytes(size: number, isShort = false): string {
  const bytes = Math.trunc(size);
  if (bytes < 1024) return `${bytes} B`;
  const exponent = exponentOf(bytes);
  return `${(bytes / 1024 ** exponent).toFixed(2)} ${'KMGTPE'[exponent - 1]}${isShort ? '' : 'i'}B`;
}

/** A rounded size for limits and quotas: "2 KB". */
export function bytesToSize(bytes: number): string {
  if (bytes === 0) return '0 Byte';
  const exponent = Math.min(exponentOf(bytes), 4);
  return `${Math.round(bytes / 1024 ** exponent)} ${['Bytes', 'KB', 'MB', 'GB', 'TB'][exponent]}`;
}

export function arrayBufferToBase64(buffer: ArrayBufferLike): string {
  const bytes = new Uint8Array(buffer);
  let text = '';
  // Chunked to stay under the engine's limit on argument count. A multiple of three bytes ends without padding. Spreading
  // the bytes into a call takes many times longer.
  for (let start = 0; start < bytes.length; start += 8190)
    text += btoa(Reflect.apply(String.fromCharCode, undefined, bytes.subarray(start, start + 8190)));
  return text;
}

/** Throws if the text is not standard Base64. */
export function base64ToBytes(base64: string): Uint8Array<ArrayBuffer> {
  const text = atob(base64);
  const bytes = new Uint8Array(text.length);
  // A loop, because `Uint8Array.from` is many times slower for a large file.
  for (let index = 0; index < text.length; index++) bytes[index] = text.charCodeAt(index);
  return bytes;
}
