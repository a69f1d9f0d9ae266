import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { body, sendButton, waitUntilClosed } from '../compose/steps.ts';
import { signByName, toSign, waitForDocument, waitForOffer } from '../preview/signingSteps.ts';
import { closePreview, openFile, preview } from '../preview/steps.ts';
import { api, control, mailedLink, newPage, professional, row, waitForSignInForm } from '../support/journey.ts';
import { phones } from '../support/phoneShell.ts';
import { sheet } from '../trackleaf/steps.ts';

const emailAddress = 'nele@harbour.example';
const subject = 'Passport photo';

const message = (page: Page) => page.locator('.MessageViewContainer').getByRole('heading', { name: subject });
const reply = (page: Page) => page.getByRole('button', { name: 'Reply', exact: true }).first().tap();

async function register(page: Page): Promise<void> {
  const form = page.locator('#loginpage-register');
  await page.getByRole('button', { name: 'Register with my Email Address' }).tap();
  await form.getByLabel('First name').fill('Nele');
  await form.getByLabel('Last name').fill('Neu');
  for (const label of ['Password', 'Confirm password'])
    await form.getByLabel(label, { exact: true }).fill('Quorvel-1x');
  await form.getByLabel('I have read and agreed').check();
  await page.getByRole('button', { name: 'Register', exact: true }).tap();
  await page.getByRole('alertdialog').getByRole('button').tap();
}

async function answer(page: Page): Promise<void> {
  await reply(page);
  await body(page).tap();
  await page.keyboard.type('Here it is.');
  await sendButton(page).tap();
  await waitUntilClosed(page);
  await row(page, subject).waitFor();
}

it('leads a new guest from the mail to a signature and an answer, and the phone’s Back to what was there before', async () => {
  await api('POST /public/users/invite', { emailAddress });
  const letter = { from: professional, to: [emailAddress], subject, files: [toSign('Lease.pdf')] };
  const { messageGuid } = await control('POST /messages', letter);
  const page = await newPage(phones.Android);
  await page.goto('/control/mails');
  await page.goto(`${await mailedLink(emailAddress)}&mg=${messageGuid}`);
  await register(page);
  await message(page).waitFor();

  await openFile(page, 'Lease');
  await waitForDocument(page);
  await page.goBack();
  await preview(page).waitFor({ state: 'detached' });
  await page.goForward();
  await openFile(page, 'Lease');
  await waitForDocument(page);
  await preview(page).getByRole('button', { name: 'Approve' }).tap();
  await signByName(page, 'Nele Neu');
  await waitForOffer(page);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Close', exact: true }).tap();
  await waitForDocument(page);
  await closePreview(page);
  await preview(page).waitFor({ state: 'detached' });

  await page.getByRole('button', { name: 'Actions: Lease' }).tap();
  await page.getByRole('button', { name: 'Message Details' }).filter({ hasNotText: 'View' }).tap();
  await sheet(page).getByText('File Name').waitFor();
  await page.goBack();
  await message(page).waitFor();
  expect(await preview(page).count()).toBe(0);

  await answer(page);
  await page.goBack();
  await message(page).waitFor();
  await reply(page);
  await body(page).tap();
  await page.keyboard.type('One more thing');
  await page.locator('.DOZ-Compose .back-btn').tap();
  await page.getByText('Delete draft').tap();
  await waitUntilClosed(page);
  await row(page, subject).getByRole('link').first().tap();
  await message(page).waitFor();
  await answer(page);
  await page.goBack();
  await openFile(page, 'Lease');
  await waitForDocument(page);
  await page.reload();
  await message(page).waitFor();

  for (const step of ['list', 'message']) {
    await page.goBack();
    await (step === 'list' ? row(page, subject) : message(page)).waitFor();
    expect(await page.locator('.DOZ-Compose, .attachment-preview-view, [role=alertdialog]').count()).toBe(0);
  }
  await page.goBack();
  await page.waitForURL('**/control/mails');
});

it('shows the top of the sign-in form after the long registration form', async () => {
  const page = await newPage({ ...phones.Android, viewport: { width: 320, height: 568 } });
  await api('POST /public/users/invite', { emailAddress });
  await page.goto(await mailedLink(emailAddress));
  await page.getByRole('button', { name: 'Register with my Email Address' }).tap();
  await page.getByRole('button', { name: /Back to login/ }).tap();
  await waitForSignInForm(page);
  expect(await page.evaluate(() => scrollY)).toBe(0);
});
