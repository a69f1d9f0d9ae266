/*
 * Checks that passwords, including empty and non-ASCII ones, survive base64 as UTF-8.
 */
import { expect, it } from 'vitest';
import { encodePassword } from './encodePassword';

it.each(['', 'Quorvel-1', 'Grüße €', '密码 🔑'])('can be read back: %j', (password) => {
  expect(Buffer.from(encodePassword(password), 'base64').toString('utf8')).toBe(password);
});
