import { afterEach, expect, it, vi } from 'vitest';
import { stubFetch } from '../testing/stubFetch';
import { ServiceUser } from './ServiceUser';

afterEach(() => {
  vi.unstubAllGlobals();
});

it.each(['signatureHtml', 'outOfOfficeMessage'])(
  'strips scripts from %s without mutating the argument',
  async (name) => {
    const change = { [name]: '<p onclick="go()">Petra</p><script>go()</script>' };
    const given = { ...change };
    const requests = stubFetch();
    ServiceUser.updateUserSettings(change);
    expect((await requests[0]!.json())[name]).toMatch(/^<p>Petra<\/p>(go\(\))?$/);
    expect(change).toEqual(given);
  },
);
