import { expect, it } from 'vitest';
import { provide } from '#app/App';
import { notifyingAccount } from './accounts';

it.each([
  { module: 'm', connected: [], signOn: false, sender: undefined },
  { module: 'm', connected: ['outlook', 'google'], signOn: false, sender: 'outlook' },
  { module: 'm', connected: ['outlook', 'google'], signOn: 'google', sender: 'google' },
  { module: 'm', connected: ['google'], signOn: 'outlook', sender: 'google' },
  { module: 'g', connected: ['outlook', 'google'], signOn: 'outlook', sender: 'google' },
  { module: 'o', connected: [], signOn: 'outlook', sender: undefined },
])('in $module, with $connected and sign-on $signOn, $sender notifies', ({ module, connected, signOn, sender }) => {
  const isConnected = (name: string) => connected.some((one) => one === name);
  provide({
    outlookController: { loggedIn: isConnected('outlook') },
    googleController: { loggedIn: isConnected('google') },
    resourceController: { findAuth: () => signOn } as never,
  });
  expect(notifyingAccount({ module })).toBe(sender);
});
