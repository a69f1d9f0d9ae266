import { expect, it } from 'vitest';
import type { MailAccount } from '#app/routing/route';
import { Locale } from '#locale/Locale';
import { buttonOf, statusText } from './connectedServices';

const both = { isO365ConnectivityEnabled: true, isGoogleConnectivityEnabled: true };

it.each<[MailAccount[], object, string]>([
  [['outlook'], both, 'Online with Microsoft 365 + 2 others'],
  [['google'], both, 'Online with G Suite & Drive'],
  [['outlook', 'google'], {}, 'Online with Microsoft 365 + 4 others'],
  [[], both, 'Offline with Microsoft 365 & G Suite'],
  [[], { isO365ConnectivityEnabled: true }, 'Offline with Microsoft 365'],
  [[], {}, 'Offline'],
])('status text with %o connected and %o permitted: %s', (connected, permissions, text) => {
  const of = (connector: MailAccount) => ({ isConnected: connected.includes(connector) });
  expect(statusText({ outlook: of('outlook'), google: of('google') }, permissions, Locale.Resource)).toBe(text);
});

it.each([
  [{ isConnected: true }, {}, 'Logout'],
  [{ isConnected: true, isBySignOn: true }, both, 'Connected'],
  [{ isConnected: false }, both, 'Connect'],
  [{ isConnected: false }, {}, 'Not Enabled'],
  [{ isConnected: true }, { ...both, isResourceDisabled: true }, 'Not Enabled'],
])('button label for %o with %o: %s', (connection, permissions, label) => {
  expect(Locale.Resource.BUTTON[buttonOf('google', connection, permissions)]).toBe(label);
});
