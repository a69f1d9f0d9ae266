/*
 * Breaks the live channel and checks that the page catches up on what it missed, or polls when no
 * channel can be had. Entries of `interruptions` start a fault on a running page and return the
 * step that ends it, while those of `failures` are arranged before the page loads. The test
 * between them holds back the request for a session to widen the gap before the first
 * subscription. Changes are made from outside the page, so it cannot know of them from its own
 * actions.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { Application } from '../../src/app/App.ts';
import { control, guest, hold, newPage, professional, resumeSession, row, signedInPage } from '../support/journey.ts';
import {
  actAs,
  deliver,
  patiently,
  sessionsOf,
  unreadCount,
  unreadCountAtService,
  waitForSubscription,
} from './channel.ts';

const toPetra = { from: guest, to: [professional] };
const isChannelDown = (page: Page) =>
  page.evaluate(() => (window as unknown as { App: Application }).App.Globals.pusherDisabled);

/** Each begins an interruption, and returns a function that ends it. */
const interruptions: Record<string, (page: Page) => Promise<() => Promise<unknown>>> = {
  // There is nothing to undo, since `refuseFor` limits the refusal; hence the empty function.
  async 'the socket was cut and refused'() {
    await control('POST /channel/cut', { refuseFor: 15_000 });
    return async () => {};
  },
  // The socket is not cut, so the page is made to notice by a heartbeat published on the
  // application's own event bus.
  async 'the service forgot the session'(page) {
    await control(`DELETE /channel/sessions?emailAddress=${professional}`);
    return () =>
      page.evaluate(() => (window as unknown as { App: Application }).App.vent.pub('notification:heartbeat'));
  },
  // Going offline first keeps the page from reconnecting between the cut and the removal of its
  // session.
  async 'the browser was offline until the session ran out'(page) {
    await page.context().setOffline(true);
    await control('POST /channel/cut');
    await control(`DELETE /channel/sessions?emailAddress=${professional}`);
    return () => page.context().setOffline(false);
  },
};

it.each(Object.entries(interruptions))('catches up after %s', async (_, interrupt) => {
  const { messageGuid } = await deliver('Nineteen clocks', toPetra);
  const page = await signedInPage();
  // The first subscription has the list refreshed too.
  const isRefreshed = page.waitForResponse(/messages\/search.*source%3Aevent/);
  await row(page, 'Nineteen clocks').getByRole('link').click();
  await page.locator('#contentRegion article').getByText('All of them tick').waitFor();
  await waitForSubscription(professional, messageGuid);

  // A refresh arriving during the interruption could bring the new row by itself and hide a
  // failure to catch up.
  await isRefreshed;
  const end = await interrupt(page);
  await actAs(guest, `POST /messages/${messageGuid}/recall`, { recallReason: 'It was twenty' });
  const missed = await deliver('Twenty clocks', toPetra);
  await end();
  await row(page, 'Twenty clocks').waitFor();
  await page.locator('#contentRegion article').getByText('It was twenty').waitFor();
  await expect.poll(() => unreadCount(page)).toBe(await unreadCountAtService(professional));
  expect(await isChannelDown(page)).toBe(false);

  await waitForSubscription(professional, missed.messageGuid);
  // An array must match in length too, so a leftover second session fails as well as a second
  // socket.
  expect(await sessionsOf(professional)).toMatchObject([{ sockets: 1 }]);
  await deliver('One more clock', toPetra);
  await row(page, 'One more clock').waitFor();
});

it('shows what has changed between the first requests and the first subscription', async () => {
  // too old for the first page of the list
  const { messageGuid } = await deliver('Nineteen clocks', { ...toPetra, date: '2020-03-05' });
  const page = await newPage();
  // Has to be in place before the page loads, as loading sends this request. Everything up to
  // `connect()` happens without a channel.
  const connect = await hold(page, /\/notifications$/, 'POST');
  await resumeSession(page, professional, `/acme/#m/am/v/${messageGuid}/`);
  await row(page).first().waitFor();
  await page.locator('#contentRegion article').getByText('All of them tick').waitFor();
  await expect.poll(() => unreadCount(page)).toBe(await unreadCountAtService(professional));

  // Confirms that the open message is outside the list, so its recall has to reach the article
  // without help from a row.
  expect(await row(page, 'Nineteen clocks').count()).toBe(0);
  await deliver('Twenty clocks', toPetra);
  await actAs(guest, `POST /messages/${messageGuid}/recall`, { recallReason: 'It was twenty' });
  connect();
  await row(page, 'Twenty clocks').waitFor();
  await page.locator('#contentRegion article').getByText('It was twenty').waitFor();
  await expect.poll(() => unreadCount(page)).toBe(await unreadCountAtService(professional));
});

const failures: Record<string, (page: Page) => Promise<unknown>> = {
  'a wrong key': () => control('POST /deployment', { PUSHER_KEY: 'wrong' }),
  'an unreadable address': () => control('POST /deployment', { PUSHER_URL: 'nowhere' }),
  'a refused session': () =>
    control('POST /rules', { method: 'POST', path: '/svc/acme/api/v1/notifications', errorCode: '500' }),
  'a failed subscription': (page) =>
    page.routeWebSocket(/\/channel\//, (socket) => {
      // Once `onMessage` is set, frames from the server are no longer passed on by themselves, so
      // each is sent here, changed or not. Frames from the page still go through.
      socket.connectToServer().onMessage((frame) => {
        socket.send(`${frame}`.replace('pusher_internal:subscription_succeeded', 'pusher:subscription_error'));
      });
    }),
};

it.each(Object.entries(failures))('polls every three minutes after %s, and shows nothing', async (_, arrange) => {
  const page = await newPage();
  await arrange(page);
  // Installed before loading, so that the page's timers run on the clock that is moved forward
  // below.
  await page.clock.install();
  await resumeSession(page);
  await row(page).first().waitFor();
  await expect.poll(() => isChannelDown(page), patiently).toBe(true);

  // Without a session the service announces nothing, so only polling can bring the row.
  await control('DELETE /channel/sessions');
  await deliver('Nineteen clocks', toPetra);
  // "03:00" is three minutes; a timer that falls due fires at most once in the jump.
  await page.clock.fastForward('03:00');
  await row(page, 'Nineteen clocks').waitFor();
  expect(await page.getByRole('alertdialog').count()).toBe(0);
});
