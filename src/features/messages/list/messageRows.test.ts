import { beforeEach, expect, it } from 'vitest';
import { App } from '#app/App';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import { messageRows } from './messageRows';

const person = (firstName: string) => ({ email: `${firstName}@acme.example`, firstName });
const message = (guid: string, more: object = {}) => ({
  guid,
  date: '2026-03-05T08:00:00.000Z',
  status: 'Active',
  sender: person('Sender'),
  to: [person('Reader')],
  cc: [],
  bcc: [],
  attachments: [],
  ...more,
});

beforeEach(() => {
  App.portalPermissionsManager = { isMessageTrackingEnabled: true } as PortalPermissionsManager;
  App.Globals.route = { module: 'm', folder: 'am' };
});

it('shows a message once even if the page repeats it', () => {
  const results = [message('a', { subject: 'first' }), message('b'), message('a', { subject: 'second' })];
  expect(messageRows({ results })).toMatchObject([{ guid: 'a', subject: 'first' }, { guid: 'b' }]);
});

it('filters out messages read by all recipients, on request', () => {
  const read = (totalRetrieved: number) => ({ trackingSummary: { totalRecipients: 2, totalRetrieved } });
  const results = [message('a', read(2)), message('b', read(1)), message('c')];
  const shown = (filter: Parameters<typeof messageRows>[1]) => messageRows({ results }, filter).map(({ guid }) => guid);
  expect(shown('recipients_unread')).toEqual(['b', 'c']);
  expect(shown({ types: 'Inbox' })).toEqual(['a', 'b', 'c']);
});

it.each([
  ['am', 'Sender'],
  ['s', 'Reader'],
  ['d', 'Reader'],
  ['5a0c6a527a5e4c559a0e0d4f3b1c0001', 'Sender'],
])('names rows in folder %s after the %s', (folder, name) => {
  App.Globals.route = { module: 'm', folder };
  expect(messageRows({ results: [message('a')] })[0]!.displayName).toBe(name);
});

it('sorts welcome messages to the end of the list, on its last two pages', () => {
  const at = (time: string, senderIpAddress = '') => ({ date: `2026-03-05T${time}.000Z`, senderIpAddress });
  const results = [
    message('much later', at('09:00:31')),
    message('welcome', at('09:00:10')),
    message('another welcome', at('09:00:01')),
    message('moved in', at('07:00:00', '127.0.0.1')),
  ];
  const times = (currentPage: number) =>
    messageRows({ results, currentPage, totalPages: 3 }).map(({ date }) => date.slice(11, 19));
  expect(times(1)).toEqual(['09:00:31', '09:00:10', '09:00:01', '07:00:00']);
  expect(times(2)).toEqual(['09:00:31', '06:59:59', '06:59:59', '07:00:00']);
  expect(times(3)).toEqual(times(2));
});
