import { expect, it } from 'vitest';
import { arrayBufferToBase64, bytesToSize, convertBytes } from './bytes';

it.each([
  [0, '0 B', '0 Byte'],
  [1, '1 B', '1 Bytes'],
  [1000, '1000 B', '1000 Bytes'],
  [1023, '1023 B', '1023 Bytes'],
  [1024, '1.00 KB', '1 KB'],
  [1536, '1.50 KB', '2 KB'],
  [1024 ** 2 - 1, '1024.00 KB', '1024 KB'],
  [1024 ** 3, '1.00 GB', '1 GB'],
  [5 * 1024 ** 5, '5.00 PB', '5120 TB'],
])('writes %i bytes', (bytes, short, whole) => {
  expect(convertBytes(bytes, true)).toBe(short);
  expect(bytesToSize(bytes)).toBe(whole);
});

it('uses binary unit names unless the short form is requested', () => {
  expect(convertBytes(1536)).toBe('1.50 KiB');
});

it('encodes a buffer larger than the argument limit of a call', () => {
  const bytes = Uint8Array.from({ length: 300_001 }, (_, index) => index % 256);
  const text = Array.from(bytes, (byte) => String.fromCharCode(byte)).join('');
  expect(atob(arrayBufferToBase64(bytes.buffer)) === text).toBe(true);
});
