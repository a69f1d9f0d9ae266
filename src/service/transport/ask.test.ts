import { expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { failure } from './answer';
import { askRenewing } from './ask';

it('fails when the renewal gets no response, and does not send the request after a later renewal', async () => {
  const retries: Array<() => void> = [];
  App.checkSessionExpiredAPI = (_, retry) => void (retry && retries.push(retry));
  const send = vi.fn((callback) => callback(failure('811', 'Expired')));
  const answer = askRenewing(send);

  const badGateway = failure(502, 'Bad Gateway');
  vent.pub('auth:renew:unanswered', badGateway.responseStatus);
  expect(await answer).toEqual(badGateway);
  retries[0]!();
  expect(send).toHaveBeenCalledOnce();
});
