import { afterEach, expect, it, vi } from 'vitest';
import { stubFetch } from '../testing/stubFetch';
import { ServiceUser } from './ServiceUser';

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
