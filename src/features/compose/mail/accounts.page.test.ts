import { afterEach, expect, it } from 'vitest';
import { provide } from '#app/App';
import { vent } from '#base/bus';
import { notifyingAccount } from './accounts';

interface Case {
  module: string;
  /** The connected accounts whose folders are known. */
  known: string[];
  /** Those whose folders aren't known yet. The others have no mailbox. */
  unread?: string[];
  signOn?: string;
  sender?: string;
}

const context = {};
afterEach(() => void vent.destroy(context));

const both = ['outlook', 'google'];

it.each<Case>([
  { module: 'm', known: [] },
  { module: 'm', known: both, sender: 'outlook' },
  { module: 'm', known: both, signOn: 'google', sender: 'google' },
  { module: 'm', known: ['google'], signOn: 'outlook', sender: 'google' },
  { module: 'g', known: both, signOn: 'outlook', sender: 'google' },
  { module: 'o', known: [], signOn: 'outlook' },
  { module: 'm', known: ['google'], unread: ['outlook'], sender: 'outlook' },
  { module: 'm', known: [], unread: ['google'], signOn: 'outlook', sender: 'google' },
])(
  'in $module, with folders of $known, unread ones of $unread and sign-on $signOn, $sender notifies',
  async (given) => {
    const { module, known, unread = [], signOn = false, sender } = given;
    const inboxOf = (name: string) => (unread.includes(name) ? { id: 'inbox' } : { error: { code: 404 } }) as never;
    vent.on('outlook:get:folder', (_, done) => done?.(inboxOf('outlook')), context);
    vent.on('google:get:label', (_, done) => done?.(inboxOf('google')), context);
    provide({
      outlookController: { loggedIn: true, folderRoute: known.includes('outlook') ? {} : undefined },
      googleController: { loggedIn: true, labels: known.includes('google') ? [{ id: 'INBOX', name: 'Inbox' }] : [] },
      resourceController: { findAuth: () => signOn } as never,
    });
    expect(await notifyingAccount({ module })).toBe(sender);
  },
);

it('asks nothing of an account that is not connected', async () => {
  provide({
    outlookController: { loggedIn: false },
    googleController: { loggedIn: false },
    resourceController: { findAuth: () => 'outlook' } as never,
  });
  expect(await notifyingAccount({ module: 'o' })).toBeUndefined();
});
