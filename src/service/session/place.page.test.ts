import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { messageSearch } from '../messages/messageSearch';
import { ServiceMessage } from '../messages/ServiceMessage';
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

/** The service has the draft with this status, in this folder. */
function stubDraft(status: string, folder: string): void {
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation((_, callback) => void callback?.({ status } as never, {}));
  vi.spyOn(messageSearch, 'searchMessagesSingle').mockImplementation(({ filter }, callback) => {
    const results = [filter!.types].flat().includes(folder) ? [{ guid: 'd1' }] : [];
    callback?.({ results } as never, {});
    return undefined as never;
  });
}

it.each([
  ['the draft', 'Draft', 'Draft', draft],
  ['the list in place of a draft that was sent', 'Active', 'Sent', '#m/am/'],
  ['the list in place of a draft that was deleted', 'Draft', 'Trash', '#m/am/'],
])('opens %s, after a reload and after a new sign-in', async (_, status, folder, expected) => {
  stubDraft(status, folder);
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
