import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import {
  addRecipient,
  body,
  hidePage,
  keepsWork,
  notice,
  openCompose,
  press,
  sendButton,
  subject,
  typeInBody,
  waitUntilClosed,
} from '../compose/steps.ts';
import { deliverToSign, submitName, waitForDocument } from '../preview/signingSteps.ts';
import {
  api,
  control,
  endSessionsAt,
  guest,
  hold,
  newPage,
  openFolder,
  professional,
  row,
  sessionToken,
  signedInPage,
  signInOnce,
  tickRow,
} from '../support/journey.ts';

/** Opens the portal for a user who doesn't stay logged in. */
async function openPortal(page?: Page): Promise<Page> {
  const opened = page ?? (await newPage());
  await opened.goto('/acme/');
  await signInOnce(opened, professional);
  await row(opened).first().waitFor();
  return opened;
}

const deliver = (subject: string, from = guest) =>
  control('POST /messages', { from, to: [from === guest ? professional : guest], subject });

const openRowMenu = async (page: Page, subject: string) => {
  await row(page, subject).hover();
  await row(page, subject).getByRole('button', { name: 'Actions' }).click();
};

const recall = async (page: Page) => {
  await openFolder(page, 'Sent');
  await row(page, 'Towers').click();
  await press(page, 'Recall');
  await press(page, 'Recall just this message');
};

it.each([
  ['a recall', /\/recall$/, recall, 'The message was not recalled: Towers'],
  [
    'a deletion',
    /\/messages\/search/,
    async (page: Page) => {
      await openRowMenu(page, 'Chimes');
      await press(page, 'Delete');
    },
    'This was not deleted: Chimes',
  ],
  [
    'a move',
    /\/labels\/.*\/messages\//,
    async (page: Page) => {
      await tickRow(page, 'Chimes');
      await press(page, 'To answer');
    },
    'Not everything was moved or labelled: Chimes',
  ],
])('says that %s was not carried out in an expired session', async (_, address, order, text) => {
  await deliver('Chimes');
  await deliver('Towers', professional);
  const page = await openPortal();
  await endSessionsAt(page, address);
  await order(page);
  await notice(page).getByText('Your session has expired').waitFor();
  await press(page, 'Secure Login');
  await signInOnce(page, professional);
  await notice(page).getByText(text).waitFor();
});

it('says that a message may have been sent, and finds out once the connection is back', async () => {
  const page = await signedInPage();
  await openCompose(page);
  await addRecipient(page, guest);
  await subject(page).fill('Towers');
  await typeInBody(page, 'Nineteen bells');
  await page.route('**/send', async (route) => {
    await route.fetch();
    await page.context().setOffline(true);
    await route.abort();
  });
  await sendButton(page).click();
  await notice(page).getByText('Your message may have been sent: Towers').waitFor();
  await page.context().setOffline(false);
  await body(page).waitFor({ state: 'detached' });
  expect(await notice(page).count()).toBe(0);
  const received = await api(
    'GET /messages/search?filter={searchCriteria:Towers}',
    undefined,
    await sessionToken(guest),
  );
  expect(received.results).toHaveLength(1);
});

it.each([
  ['may have been sent', 0],
  ['was not sent', 60_000],
])('says that a message %s if a phone has ended the hidden page, %i ms later', async (outcome, later) => {
  const page = await signedInPage();
  const send = async (name: string) => {
    await openCompose(page);
    await addRecipient(page, guest);
    await subject(page).fill(name);
    const release = await hold(page, '**/send');
    await Promise.all([page.waitForRequest('**/send'), sendButton(page).click()]);
    await hidePage(page);
    await expect.poll(() => keepsWork(page)).toBe(true);
    return release;
  };
  const release = await send('Chimes');
  release();
  await waitUntilClosed(page);
  await expect.poll(() => keepsWork(page)).toBe(false);

  await send('Towers');
  // the end of the page lets its held request go
  await control('POST /rules', { method: 'PUT', path: '/svc/acme/api/v1/messages/*', drop: true, times: 9 });
  await page.close();
  const next = await page.context().newPage();
  await next.clock.install({ time: Date.now() + later });
  await next.goto('/acme/');
  await notice(next).getByText(`Your message ${outcome}: Towers`).waitFor();
});

it('tells once of a message about which it was still asking when a phone ended the page', async () => {
  const page = await signedInPage();
  await openCompose(page);
  await addRecipient(page, guest);
  await subject(page).fill('Towers');
  await page.route('**/send', async (route) => {
    await page.context().setOffline(true);
    await route.abort();
  });
  await sendButton(page).click();
  await notice(page).getByText('We will find out').waitFor();
  await hidePage(page);
  await expect.poll(() => keepsWork(page)).toBe(true);
  await page.close();
  const next = await page.context().newPage();
  await page.context().setOffline(false);
  await next.goto('/acme/');
  await notice(next).getByText('may have been sent: Towers').waitFor();
  await press(next, 'OK');
  await row(next).first().waitFor();
  await notice(next).waitFor({ state: 'detached' });
});

it('lets a tab on which somebody writes go on when the session ends on another', async () => {
  const writing = await openPortal();
  const idle = await openPortal(await writing.context().newPage());
  await openCompose(writing);
  await typeInBody(writing, 'Nineteen');
  await control('DELETE /sessions');
  await idle.evaluate(`App.vent.pub('refresh:module:list')`);
  await notice(writing).getByText('Your session has expired').waitFor();
  await writing.keyboard.press('Escape');
  await signInOnce(idle, professional);
  await row(idle).first().waitFor();
  await typeInBody(writing, ' bells');
  expect(await body(writing).innerText()).toContain('Nineteen bells');
});

it('says that a document was not signed if the user does not sign in again', async () => {
  await deliverToSign();
  const page = await openPortal();
  await row(page, 'Fences').click();
  await page.getByText('Lease.pdf').first().click();
  await waitForDocument(page);
  await submitName(page);
  await endSessionsAt(page, /attachments\/.*\/signature$/);
  await press(page, 'Yes, sign with this signature');
  await notice(page).getByText('Your session has expired').waitFor();
  await notice(page).getByRole('button', { name: 'Cancel' }).click();
  await notice(page).getByText('The document was not signed: Lease').waitFor();
  await press(page, 'OK');
  await row(page).first().waitFor();
});
