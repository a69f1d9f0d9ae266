import { afterEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { forgetAnswers } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { pageOwner } from '../session/pageOwner';
import { stubFetch } from '../testing/stubFetch';
import { storedAnswer } from '../transport/storedAnswer';
import { ServiceUser } from './ServiceUser';
import { startUserSettings } from './userSettings';

afterEach(() => {
  vi.unstubAllGlobals();
});

it.each([
  ['signatureHtml', '<p onclick="go()">Petra</p><script>go()</script>', '<p>Petra</p>go()'],
  ['outOfOfficeMessage', '<p onclick="go()">Petra</p>', '<p>Petra</p>'],
  [
    'outOfOfficeMessage',
    'Ask Jan <jan@x.org>, <Reception> or R&D',
    'Ask Jan &lt;jan@x.org&gt;, &lt;Reception&gt; or R&amp;D',
  ],
  [
    'outOfOfficeMessage',
    '<b>Jan</b> &lt;jan@x.org> x.org?a&region=b',
    '<b>Jan</b> &lt;jan@x.org&gt; x.org?a&amp;region=b',
  ],
])('sends %s without scripts, and without mutating the argument: %s', async (name, html, sent) => {
  const change = { [name]: html };
  const requests = stubFetch();
  ServiceUser.updateUserSettings(change);
  expect(await requests[0]!.json()).toEqual({ [name]: sent });
  expect(change).toEqual({ [name]: html });
});

it('takes over what another tab has saved, but neither a sign-out there nor what is of another user or portal', () => {
  const petra = { emailAddress: 'petra@acme.example', firstName: 'Petra' };
  App.setPref({ emailAddress: petra.emailAddress });
  ServiceUser.Data.settings = petra;
  const names: unknown[] = [];
  vent.on('usersettings', () => names.push(ServiceUser.Data.settings?.firstName), names);
  const stop = startUserSettings();
  const store = (change: object, { portal = '', event = 'storage' } = {}) => {
    pageOwner.portal = portal || undefined;
    storedAnswer('usersettings', { lifetime: 1000 }).write({ ...petra, ...change });
    pageOwner.portal = undefined;
    dispatchEvent(new Event(event));
  };

  store({ firstName: 'Gustav', emailAddress: 'gustav@acme.example' });
  store({ firstName: 'Pet' }, { portal: 'https://other.example' });
  store({});
  expect([names, ServiceUser.Data.settings]).toEqual([[], petra]);
  store({ firstName: 'Pia' });
  store({ firstName: 'Maria' }, { event: 'pageshow' });
  forgetAnswers();
  dispatchEvent(new Event('storage'));
  expect([names, ServiceUser.Data.settings.firstName]).toEqual([['Pia', 'Maria'], 'Maria']);
  stop();
  vent.destroy(names);
});
