// One user, who writes the same draft on two tabs of a browser.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import {
  api,
  control,
  guest,
  professional,
  row,
  sessionToken,
  signedInPage,
  submitSignIn,
} from '../support/journey.ts';
import { deliveriesTo, draftRoute, lastSent } from './sentMessages.ts';
import { body, hidePage, keepsWork, notice, openCompose, sendButton, waitUntilClosed } from './steps.ts';

const refuse = (method: string, path: string) =>
  control('POST /rules', { method, path: `/svc/acme/api/v1/${path}`, errorCode: '50', times: 999 });

async function writeOn(page: Page, line: string, words: string): Promise<void> {
  await body(page).getByText(line).click();
  await page.keyboard.press('End');
  await page.keyboard.insertText(words);
}

/** Returns the tab that stays, and the draft's route. The portal accepts requests again. */
async function writeUntilMaintenance(): Promise<{ page: Page; route: string }> {
  const page = await signedInPage();
  await page.waitForFunction(() => localStorage.getItem('secret:acme/authKey'));
  const route = await draftRoute({ body: '<p>One</p><p>Two</p>' });
  await openCompose(page, route);
  const tab = await page.context().newPage();
  await tab.goto('/acme/');
  await row(tab).first().waitFor();
  await openCompose(tab, route);
  await writeOn(page, 'One', ' apple');
  await writeOn(tab, 'Two', ' pears');
  for (const method of ['GET', 'PUT']) await refuse(method, '*');
  await hidePage(page);
  // which the other tab learns from this one
  for (const one of [page, tab]) await notice(one).getByText('maintenance').waitFor();
  await tab.close();
  await control('DELETE /rules');
  return { page, route };
}

it('saves the words of both after a maintenance, also if the next one begins meanwhile', async () => {
  const { page, route } = await writeUntilMaintenance();
  await refuse('PUT', 'messages/*');
  await page.goto('/acme/?next');
  await submitSignIn(page, professional);
  await notice(page).getByText('maintenance').waitFor();
  await control('DELETE /rules');
  await page.goto('/acme/?again');
  await submitSignIn(page, professional);
  const token = await sessionToken();
  await expect
    .poll(async () => (await api(`GET /messages/${route.split('/')[3]}`, undefined, token)).body)
    .toBe('<p>One apple</p><p>Two pears</p>');
  await expect.poll(() => keepsWork(page)).toBe(false);
});

it('shows and sends the words of both if the draft opens at once after the next sign-in', async () => {
  const { page } = await writeUntilMaintenance();
  await page.reload();
  await submitSignIn(page, professional);
  await expect.poll(() => body(page).innerText()).toMatch(/^One apple\s+Two pears\s*$/);
  await sendButton(page).click();
  await waitUntilClosed(page);
  expect((await lastSent(guest)).body).toBe('<p>One apple</p><p>Two pears</p>');
  expect([await deliveriesTo(guest), await keepsWork(page)]).toEqual([1, false]);
});
