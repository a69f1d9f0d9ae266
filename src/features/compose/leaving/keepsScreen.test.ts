import { expect, it } from 'vitest';
import type { RouteOptions, RouteRecord } from '#app/routing/route';
import { keepsScreen } from './keepsScreen';

const fresh = { module: 'm', folder: 'am', action: 'c' };
const reply = { ...fresh, action: 'r', guid: 'parent' };

it.each<[string, RouteRecord, RouteRecord, boolean, RouteOptions?]>([
  ['a new message takes its guid', fresh, { guid: 'ab', subAction: 'tl' }, true],
  [
    'Back closes the sheet of a new message',
    { ...fresh, guid: 'ab', subAction: 'tl' },
    { ...fresh, guid: null, subAction: null },
    true,
  ],
  ['Back leaves a reopened draft for a new message', { ...fresh, guid: 'ab' }, { ...fresh, guid: null }, false],
  ['the sheet opens beside a reply', reply, { subAction: 'tl' }, true],
  ['another draft opens', fresh, { guid: 'cd' }, false],
  ['a reply’s route would name the draft as its parent', reply, { guid: 'ab' }, false],
  ['the reply becomes a forward', reply, { action: 'f' }, false],
  ['another new message is asked for', fresh, fresh, false, { forceChange: true }],
])('when %s', (_, current, asked, expected, options = {}) => {
  expect(keepsScreen(current, asked, options, 'A-B')).toBe(expected);
});
