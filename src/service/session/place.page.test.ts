import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { MessageListItem } from '../messages/MessageRecord';
import { messageSearch } from '../messages/messageSearch';
import type { Answer, ResultPage } from '../transport/answer';
import { pageOwner } from './pageOwner';
import { forgetPlace, keepPlace, openAtRestart, returnToPlace } from './place';

const draft = '#m/am/c/d1/';

beforeEach(() => {
  pageOwner.emailAddress = 'ann@x.org';
});

afterEach(() => {
  pageOwner.emailAddress = undefined;
  forgetPlace();
  location.hash = '';
  vi.restoreAllMocks();
});

/** The service finds this many messages in the folders that it is asked for. */
function stubSearch(count: number): void {
  vi.spyOn(messageSearch, 'searchMessagesSingle').mockImplementation((_, callback) => {
    callback?.({ results: Array(count).fill({}) } as Answer<ResultPage<MessageListItem>>, {});
    return undefined as never;
  });
}

it.each([
  ['the draft', 0, draft],
  ['the list in place of a draft that was sent or deleted', 1, '#m/am/'],
])('opens %s, after a reload and after a new sign-in', async (_, found, expected) => {
  stubSearch(found);
  location.hash = '#m/am/c/';
  openAtRestart(draft);
  await returnToPlace();
  expect(location.hash).toBe(expected);

  location.hash = '#m/am/c/';
  openAtRestart(draft);
  keepPlace();
  location.hash = '';
  await returnToPlace();
  expect(location.hash).toBe(expected);
});
