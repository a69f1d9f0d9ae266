import { expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { failure } from './answer';
import { askRenewing } from './ask';

const expired = failure('811', 'Expired');

it.each([
  ['gets no response', failure(502, 'Bad Gateway'), failure(502, 'Bad Gateway')],
  ['has no key, and the user does not sign in again', undefined, expired],
])('fails when the renewal %s', async (_, reason, result) => {
  App.checkSessionExpiredAPI = (_answer, _retry, onNotRenewed) => onNotRenewed?.(reason);
  expect(await askRenewing((callback) => callback(expired, {}))).toEqual(result);
});

it('repeats the request after the renewal, but not for a caller that has gone', async () => {
  App.checkSessionExpiredAPI = (_answer, retry) => {
    if (retry) retry();
  };
  const send = vi.fn((callback) => callback(send.mock.calls.length === 1 ? expired : {}));
  expect(await askRenewing(send)).toEqual({});

  const caller = new AbortController();
  App.checkSessionExpiredAPI = (_answer, retry) => {
    caller.abort();
    if (retry) retry();
  };
  const sendOnce = vi.fn((callback) => callback(expired));
  void askRenewing(sendOnce, caller.signal);
  expect(sendOnce).toHaveBeenCalledOnce();
});
