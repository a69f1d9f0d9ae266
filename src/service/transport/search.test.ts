import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { attachmentSearch } from '../attachments/attachmentSearch';
import { messageSearch } from '../messages/messageSearch';
import { readAllTracking } from '../readAllTracking';
import { ServiceCampaign } from '../ServiceCampaign';
import { stubFetch } from '../testing/stubFetch';
import { MessagingAPI } from './MessagingAPI';

beforeEach(() => {
  MessagingAPI.vpsUrl = 'https://portal.example';
});

afterEach(() => vi.unstubAllGlobals());

const soft = { softRefresh: true };

it.each<[string, () => unknown, string | null]>([
  ['the user’s search', () => messageSearch.searchMessages({ filter: { searchCriteria: 'Clocks' } }), null],
  ['a list pulled down', () => messageSearch.searchMessages({ ...soft, extra: { source: 'pull-down' } }), null],
  [
    'a list that refreshes itself',
    () => messageSearch.searchMessages({ ...soft, extra: { source: 'event' } }),
    'false',
  ],
  ['the same of campaigns', () => ServiceCampaign.searchCampaigns(soft), 'false'],
  ['a file that has changed', () => attachmentSearch.searchAttachmentsSingle({}), 'false'],
  ['the history of an item', () => readAllTracking('message', {}), null],
  ['what is new in a known history', () => readAllTracking('message', {}, undefined, []), 'false'],
])('extends the session only for the user: %s', (_, search, header) => {
  const requests = stubFetch();
  search();
  expect(requests.map(({ headers }) => headers.get('x-vp-reset-session-expiry'))).toEqual([header]);
});
