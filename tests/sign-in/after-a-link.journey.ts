import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { notice, openCompose, press, recipients, subject, waitUntilClosed } from '../compose/steps.ts';
import { control, guest, newPage, professional, row, signInOnce, signOut } from '../support/journey.ts';

const wanda = 'wanda@acme.example';

it.each([
  ['signs in', async () => {}],
  ['goes back first', (page: Page) => page.goBack()],
])(
  'gives what a link has for a compose to its user, also after a reload, and not to the next one who %s',
  async (_, go) => {
    const page = await newPage();
    const given = JSON.stringify({ subject: 'Clocks', recipients: { bcc: [guest] } });
    await page.goto(`/acme/?compose=${encodeURIComponent(given)}`);
    await signInOnce(page, professional);
    await row(page).first().click();
    await page.getByRole('article').waitFor();
    await page.reload();
    await signInOnce(page, professional);
    await page.getByRole('article').waitFor();
    await openCompose(page);
    await expect.poll(() => recipients(page, 'bcc')).toEqual([guest]);

    await press(page, 'Discard');
    await waitUntilClosed(page);
    await signOut(page);
    await go(page);
    await signInOnce(page, wanda);
    await row(page).first().waitFor();
    await openCompose(page);
    expect([await subject(page).inputValue(), await recipients(page, 'bcc')]).toEqual(['', []]);
  },
);

it('opens the message of a link for whoever logs in instead of the wrong user, and for nobody after that', async () => {
  const { messageGuid } = await control('POST /messages', { from: guest, to: [professional], subject: 'Chimes' });
  const page = await newPage();
  await page.goto(`/acme/?mg=${messageGuid}`);
  await signInOnce(page, wanda);
  await notice(page).getByText('please log out and log in').waitFor();
  await press(page, 'OK');
  // the message closes shortly after its notice, and the menu with it
  await page.waitForURL(({ hash }) => !hash.includes('/v/'));
  await signOut(page);
  await signInOnce(page, professional);
  await page.getByRole('article').getByText('Chimes').waitFor();

  await signOut(page);
  await signInOnce(page, wanda);
  await row(page).first().waitFor();
  expect(new URL(page.url()).search).toBe('');
  expect(await notice(page).count()).toBe(0);
});
