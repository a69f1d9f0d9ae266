import { expect, it } from 'vitest';
import { parseUploadUri } from './parseUploadUri';

it.each([
  ['http://files.example/chunk/1?n=1', 'https://files.example/chunk/1?n=1'],
  ['https://files.example/chunk/1', 'https://files.example/chunk/1'],
  ['http://files.example:8080/chunk:1/1', 'https://files.example/chunk:1/1'],
  ['https://files.example:8443', 'https://files.example'],
  ['http://[2001:db8::1]:8080/chunk', 'https://[2001:db8::1]/chunk'],
  ['http://files.example/chunk?next=http://a:1/', 'https://files.example/chunk?next=http://a:1/'],
  ['/upload/chunk:8080/1?from=http://a:1/', '/upload/chunk:8080/1?from=http://a:1/'],
])('%s is posted to %s', (address, expected) => {
  expect(parseUploadUri(address)).toBe(expected);
});
