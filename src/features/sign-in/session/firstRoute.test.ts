/*
 * Gives `firstRoute` pairs of preferences and query items, and calls it twice per pair to show
 * that the first call uses up the request.
 */
import { afterEach, expect, it } from 'vitest';
import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import type { Preferences } from '#app/preferences/preferences';
import { firstRoute } from './firstRoute';

// Only the query needs a reset, since `firstRoute` itself sets `action` and `messageId` to false.
afterEach(() => {
  QueryString.list = {};
});

// `replyall` without a message gives no route. In the last row the query's `L` wins over the
// preference's `M`, and the view route has no folder.
it.each<[Partial<Preferences>, Record<string, string>, object | undefined]>([
  [{}, {}, undefined],
  [{ action: 'compose' }, {}, { module: 'm', folder: 'am', action: 'c' }],
  [{ action: 'reply', messageId: 'M' }, {}, { module: 'm', folder: 'am', action: 'r', guid: 'M' }],
  [{ action: 'replyall' }, {}, undefined],
  [{ messageId: 'M' }, { mg: 'L' }, { module: 'm', action: 'v', guid: 'L' }],
])('returns the route for preferences %o and query %o, only once', (preferences, list, route) => {
  App.setPref(preferences);
  QueryString.list = list;
  expect(firstRoute()).toEqual(route);
  expect(firstRoute()).toBeUndefined();
});
