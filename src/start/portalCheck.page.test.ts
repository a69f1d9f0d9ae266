import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { fakeDevice } from '#app/testing/fakeDevice';
import { Discovery } from '#service/portal/Discovery';
import { json, stubFetch } from '#service/testing/stubFetch';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { portalCheck } from './portalCheck';

const globex = {
  serviceCode: 'globex',
  ssoEnabled: true,
  urls: { MessagingApi: 'https://portal.example/services/api.aspx', IdProxy: 'https://idp.example/' },
};

const { removePortal } = App;
let answer: () => Response;

beforeEach(() => {
  history.replaceState(null, '', '/globex/');
  App.removePortal = vi.fn();
  vi.spyOn(Discovery, 'signOnByItself').mockReturnValue(true);
  stubFetch((request) => (request.url.includes('/services/single') ? answer() : json({})));
});

afterEach(() => {
  App.removePortal = removePortal;
  App.setPref({ token: false, authKey: false });
  history.replaceState(null, '', '/');
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  localStorage.clear();
  MessagingAPI.vpsUrl = MessagingAPI.ssoUrl;
});

it('returns to the root URL when the directory has no record of the portal', async () => {
  answer = () => new Response(null, { status: 204 });
  await portalCheck();
  expect(App.removePortal).toHaveBeenCalledOnce();
});

it.each([
  ['a browser tab starts the single sign-on, without the session of the last visit', false, { token: 'T' }, false, 1],
  ['the phone app resumes its session', true, { token: 'T' }, 'T', 0],
  ['the phone app signs in with its key', true, { authKey: 'K', keepLoggedIn: true }, undefined, 0],
  ['the phone app starts the single sign-on when it has neither', true, {}, undefined, 1],
])('%s', async (_, isPhone, stored, token, signOns) => {
  if (isPhone) fakeDevice();
  answer = () => json(globex);
  App.setPref({ penCode: 'globex', ...stored });
  await portalCheck();
  expect(App.getPref().token).toBe(token);
  expect(Discovery.signOnByItself).toHaveBeenCalledTimes(signOns);
});
