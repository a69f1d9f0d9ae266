import { expect, it, vi } from 'vitest';
import type { Account } from '../account/Account';
import { GoogleApi } from './GoogleApi';

it.each([
  ['sends a mail of 35 MB', 35 * 2 ** 20, {}],
  ['says itself that a larger one is too large', 35 * 2 ** 20 + 1, { error: { code: 413 } }],
])('%s', async (_, size, answer) => {
  vi.stubGlobal('location', new URL('https://quorvel.example/acme/'));
  const request = vi.fn(async () => ({}));
  const api = new GoogleApi({ ready: async () => true, request } as unknown as Account);
  const raw = 'A'.repeat(Math.ceil((size * 4) / 3));
  expect(await api.upload('POST', '/drafts', {}, raw)).toMatchObject(answer);
  expect(request).toHaveBeenCalledTimes('error' in answer ? 0 : 1);
  vi.unstubAllGlobals();
});
