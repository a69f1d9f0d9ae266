import { expect, it, onTestFinished } from 'vitest';
import { vent } from '#base/bus';
import { Calendars } from './Calendars';
import type { GoogleApi } from './GoogleApi';

it("lists the user's own copy of a meeting that is also in a colleague's calendar", async () => {
  const account = { ready: async () => true, loggedIn: true };
  const calendar = (...ids: string[]) => ({ items: ids.map((id) => ({ id, start: { date: '2030-05-01' } })) });
  new Calendars({
    account,
    get: async () => ({ items: [{ id: 'ann' }, { id: 'petra', primary: true }, { id: 'bruno' }] }),
    groupCall: async () => ({ data: [calendar('shared'), calendar('shared'), calendar('shared', 'holiday')] }),
  } as unknown as GoogleApi);
  onTestFinished(() => void vent.destroy(account));

  const page = new Promise((resolve) => vent.once('api:search:google:calendar:complete', resolve));
  vent.pub('api:search:google:calendar', {});
  expect(await page).toMatchObject({
    results: [
      { id: 'shared', calendarId: 'petra' },
      { id: 'holiday', calendarId: 'bruno' },
    ],
  });
});
