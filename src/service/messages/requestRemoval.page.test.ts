import { expect, it, vi } from 'vitest';
import { K7Mailbox } from '../k7/K7Mailbox';
import type { LegacyRpcResult } from '../k7/K7RequestHandler';
import { messageSearch } from './messageSearch';
import { requestRemoval } from './requestRemoval';

const guid = 'a'.repeat(32);

/** The module as another tab has it: with variables of its own. */
async function loadForOtherTab(): Promise<typeof requestRemoval> {
  const address = new URL('./requestRemoval.ts?other-tab', import.meta.url).href;
  return (await import(/* @vite-ignore */ address)).requestRemoval;
}

it('leaves a message in the trash that two tabs delete at once', async () => {
  let folder = 'Inbox';
  vi.spyOn(messageSearch, 'searchMessagesSingle').mockImplementation(({ filter }, done) => {
    const results = [filter?.types].flat().includes(folder) ? [{ guid }] : [];
    setTimeout(() => done!({ results } as never, {}), 10);
    return undefined;
  });
  vi.spyOn(K7Mailbox, 'deleteMessage').mockImplementation((_guids, _isForever, done) => {
    folder = folder === 'Trash' ? 'Inbox' : 'Trash';
    setTimeout(() => done!({ success: true } as LegacyRpcResult), 10);
  });
  const requestInOtherTab = await loadForOtherTab();
  expect(requestInOtherTab).not.toBe(requestRemoval);
  const answers = await Promise.all([requestRemoval([guid, guid], 'trash'), requestInOtherTab([guid], 'trash')]);
  expect([answers, folder]).toEqual([[{}, {}], 'Trash']);
});
