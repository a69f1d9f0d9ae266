import { afterEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { Service } from '#app/portal/Service';
import { getAnswer, setAnswer } from '#app/preferences/preferences';
import { redirectWCI } from './redirectWCI';

afterEach(() => {
  QueryString.list = {};
  vi.restoreAllMocks();
  localStorage.clear();
});

it.each([
  ['the stored session', { token: 'a+b' }, { t: 'linked' }, '?t=a%2Bb'],
  ['the session of a link', {}, { t: 'linked' }, '?t=linked'],
  ['no session', {}, {}, ''],
])('opens the web mail with %s, and leaves nothing of the user behind', (_, stored, launch, query) => {
  const redirect = vi.spyOn(App, 'redirectTo').mockReturnValue();
  Service.setData('settings', { webmailLink: 'https://mail.example/' });
  App.setPref(stored);
  setAnswer('contacts', 'early');
  QueryString.list = launch;
  redirectWCI();
  expect(redirect).toHaveBeenCalledExactlyOnceWith(`https://mail.example/${query}`);
  setAnswer('contacts', 'late');
  dispatchEvent(new PageTransitionEvent('pagehide'));
  expect(App.getPref()).toEqual({ lang: 'en', supportLevel: '3' });
  expect(getAnswer('contacts')).toBeUndefined();
});
