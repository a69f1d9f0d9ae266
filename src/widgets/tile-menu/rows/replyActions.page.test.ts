/*
 * Tests the reply to a message locked by a password, from the question to the change of route. The
 * request is a spy that returns nothing, so the test plays the service by calling the response
 * callback itself, first with failures and then with success.
 */
import { render, type TemplateResult } from 'lit-html';
import { afterEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import { vent } from '#base/bus';
import { fakePortal } from '#model/testing/fakePortal';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { failure } from '#service/transport/answer';
import { replyMessage } from './replyActions';

/**
 * Owns the subscriptions of the test, so that one `destroy` removes them all.
 */
const ears = {};

afterEach(() => {
  vent.destroy(ears);
  vi.restoreAllMocks();
});

it('opens the reply only with the right password, and not over what the user has opened meanwhile', () => {
  fakePortal({ permissions: { isReplyMessageEnabled: true } });
  // Retries at once, because the test is synchronous and awaits nothing.
  provide({ checkSessionExpiredAPI: vi.fn((_, retry) => retry()) });
  const getMessage = vi.spyOn(ServiceMessage, 'getMessage').mockReturnValue(undefined as never);
  const [onRoute, onAlert] = [vi.fn(), vi.fn()];
  vent.on('app:set:route', onRoute, ears);
  vent.on('alert:event', onAlert, ears);
  vent.on(
    'confirm:event',
    ({ message, callback }) => {
      // Stands in for the user: draws the question, types the password and confirms.
      render(message as TemplateResult, document.body);
      document.querySelector('input')!.value = '2468';
      callback?.(true);
    },
    ears,
  );

  replyMessage({ guid: 'id', messageOptions: { allowReply: true, fyeoType: 'UniquePassword' } });
  // This failure repeats the request with the same password and without an alert; the next one
  // only shows its text.
  getMessage.mock.lastCall![1]!(failure('811', 'Expired'), {});
  getMessage.mock.lastCall![1]!(failure('5', 'Not now'), {});
  expect(getMessage.mock.calls.map(([{ password }]) => password)).toEqual(['2468', '2468']);
  expect([onRoute.mock.calls, onAlert.mock.calls]).toEqual([[], [[{ text: 'Not now' }]]]);

  const unlocked = getMessage.mock.lastCall![1]!;
  unlocked({} as never, {});
  expect(onRoute).toHaveBeenCalledOnce();
  // the user has opened another message before the response
  App.Globals.route = { ...App.Globals.route, guid: 'another' };
  // The same response again, now for a message no longer open: the count stays at one.
  unlocked({} as never, {});
  expect(onRoute).toHaveBeenCalledOnce();
});
