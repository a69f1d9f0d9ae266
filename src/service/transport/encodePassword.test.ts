import { expect, it } from 'vitest';
import { encodePassword } from './encodePassword';

it.each(['', 'Quorvel-1', 'Grüße €', '密码 🔑'])('round-trips %j', (password) => {
  const bytes = Uint8Array.from(atob(encodePassword(password)), (letter) => letter.charCodeAt(0));
  expect(new TextDecoder().decode(bytes)).toBe(password);
});
