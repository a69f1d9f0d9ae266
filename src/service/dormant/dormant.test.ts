/*
 * Checks four helpers by calling them directly, replacing only the portal lookup, the redirect
 * and, in one test, the timers. The hook after each test puts real timers and spied methods back,
 * so a fake cannot reach the next test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { portalLookup } from '../portal/portalLookup';
import { batchRequest } from './batchRequest';
import { checkVpsUrl } from './checkVpsUrl';
import { checkSSOUser } from './idProxyLogin';
import { redirectWCIAliasConfirmation } from './redirectWCIAliasConfirmation';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('delivers the results of a batch in the order of its requests', async () => {
  // This reply settles on a timer, after the second has already resolved, so results listed in
  // order of completion would come out reversed. The undefined reply becomes errCode -500.
  const slow = new Promise<string>((resolve) => setTimeout(resolve, 0, '{"header":{"errCode":0},"data":1}'));
  const handles = [slow, Promise.resolve(undefined)].map((reply) => ({ request: new AbortController(), reply }));
  const callback = vi.fn();
  await batchRequest(handles, callback);
  expect(callback.mock.calls).toMatchObject([[[{ data: 1 }, { errCode: -500 }]]]);
});

it('derives the API URL only from a page with a portal code', () => {
  checkVpsUrl({ host: 'portal.example', pathname: '/acme/inbox' });
  // The path "/" splits into two empty strings, so there is no portal code and the URL stored by
  // the call before must survive.
  checkVpsUrl({ host: 'other.example', pathname: '/' });
  expect(App.getPref().apiUrl).toBe('https://portal.example/acme');
});

it.each([
  [{ IdProxy: 'https://id.example' }, true],
  [{}, false],
])('recognizes single sign-on by the proxy in %o', (urls, isExpected) => {
  const portal = { serviceGuid: '1', serviceCode: 'acme', serviceName: 'Acme', ssoEnabled: true, urls };
  vi.spyOn(portalLookup, 'localGetSingle').mockReturnValue(portal);
  expect(checkSSOUser()).toBe(isExpected);
});

it('opens the alias confirmation with the token as one parameter', () => {
  vi.useFakeTimers();
  const redirect = vi.spyOn(App, 'redirectTo').mockImplementation(() => {});
  Service.setData('settings', { webmailLink: 'https://mail.example/' });
  // An empty token returns before a redirect is scheduled, so only the second call shows up below.
  redirectWCIAliasConfirmation('');
  redirectWCIAliasConfirmation('a&b');
  vi.runAllTimers();
  expect(redirect.mock.calls).toEqual([['https://mail.example/confirm.aspx?ic=a%26b']]);
});
