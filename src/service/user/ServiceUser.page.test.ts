import { afterEach, expect, it, vi } from 'vitest';
import { stubFetch } from '../testing/stubFetch';
import { ServiceUser } from './ServiceUser';

afterEach(() => {
  vi.unstubAllGlobals();
});

it.each(['signatureHtml', 'outOfOfficeMessage'])(
  'sends the HTML of %s without scripts, and leaves the record as it is',
  async (name) => {
    const change = { [name]: '<p onclick="go()">Petra</p><script>go()</script>' };
    const given = { ...change };
    const asked = stubFetch();
    ServiceUser.updateUserSettings(change);
    expect((await asked[0]!.json())[name]).toMatch(/^<p>Petra<\/p>(go\(\))?$/);
    expect(change).toEqual(given);
  },
);
