import { expect, it, onTestFinished } from 'vitest';
import { vent } from '#base/bus';
import { Drafts } from './Drafts';
import type { GoogleApi } from './GoogleApi';

it('keeps the new mail id of a draft that is saved while the drafts are being listed', async () => {
  const account = {};
  const draftWith = (mailId: string) => ({ id: 'draft', message: { id: mailId } });
  const listings: Array<(answer: object) => void> = [];
  const drafts = new Drafts({
    account,
    get: () => new Promise((resolve) => listings.push(resolve)),
    call: async () => draftWith('second'),
  } as unknown as GoogleApi);
  onTestFinished(() => void vent.destroy(account));

  const list = async (during?: () => Promise<unknown>) => {
    const listed = drafts.getDraftList();
    await during?.();
    listings.pop()!({ drafts: [draftWith('first')] });
    await listed;
  };
  await list();
  await list(() => new Promise((saved) => vent.pub('google:save:draft', { raw: '', draft: 'draft' }, saved)));
  expect(drafts.currentMailId('first')).toBe('second');
});
