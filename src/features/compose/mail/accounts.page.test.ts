import { expect, it } from 'vitest';
import { provide } from '#app/App';
import { notifyingAccount } from './accounts';

const both = ['outlook', 'google'];

it.each([
  { module: 'm', known: [], signOn: false, sender: undefined },
  { module: 'm', known: both, signOn: false, sender: 'outlook' },
  { module: 'm', known: both, signOn: 'google', sender: 'google' },
  { module: 'm', known: ['google'], signOn: 'outlook', sender: 'google' },
  { module: 'g', known: both, signOn: 'outlook', sender: 'google' },
  { module: 'o', known: [], signOn: 'outlook', sender: undefined },
  { module: 'o', known: ['google'], signOn: false, sender: undefined },
])('in $module, with folders of $known and sign-on $signOn, $sender notifies', ({ module, known, signOn, sender }) => {
  const isKnown = (name: string) => known.some((one) => one === name);
  provide({
    outlookController: { loggedIn: true, folderRoute: isKnown('outlook') ? {} : undefined },
    googleController: { loggedIn: true, labels: isKnown('google') ? [{ id: 'INBOX', name: 'Inbox' }] : [] },
    resourceController: { findAuth: () => signOn } as never,
  });
  expect(notifyingAccount({ module })).toBe(sender);
});
