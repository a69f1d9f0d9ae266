// Rounds through the modules. No one sign-in has them all, so there is a tour for each kind of user.
import type { Page } from 'playwright-core';
import { goTo, press, subject, waitUntilClosed } from '../../tests/compose/steps.ts';
import { mailBody, openMailbox, openRow, type Provider, showCalendar, showFolder } from '../../tests/mailbox/steps.ts';
import { closePreview, drawnPage, openFile, preview } from '../../tests/preview/steps.ts';
import { admin, type Bench, row, signIn } from './bench.ts';

interface Tour {
  name: string;
  enter(page: Page, control: Bench['control']): Promise<void>;
  /** One round. It ends on the same screen each time. */
  walk(page: Page): Promise<void>;
}

async function showList(page: Page, route: string, rowText: string): Promise<void> {
  await goTo(page, route);
  await row(page, rowText).first().waitFor();
}

/** Opens a row's item, waits for `content`, and returns to the list. */
async function visit(page: Page, route: string, rowText: string, content: string): Promise<void> {
  await showList(page, route, rowText);
  await openRow(page, rowText);
  await page.locator(content).first().waitFor();
  await goTo(page, route);
  await page.locator(content).first().waitFor({ state: 'hidden' });
}

async function composeAndDiscard(page: Page): Promise<void> {
  await press(page, 'New');
  await press(page, 'Secure Message');
  await subject(page).waitFor();
  await press(page, 'Discard');
  await waitUntilClosed(page);
}

async function previewAttachment(page: Page): Promise<void> {
  await showList(page, 'm/am/', 'The boiler');
  await openRow(page, 'The boiler');
  await openFile(page, 'Fitter’s estimate');
  await drawnPage(page, 1).waitFor();
  await closePreview(page);
  await preview(page).waitFor({ state: 'detached' });
}

const portal: Tour = {
  name: 'portal',
  enter: (page) => signIn(page),
  async walk(page) {
    await previewAttachment(page);
    await composeAndDiscard(page);
    await visit(page, 'f/a/', 'Fitter’s estimate', 'canvas.canvas-1');
    await composeAndDiscard(page);
    await visit(page, 'd/a/', 'Floor plans', '.esignaturePlaceholder');
    await showList(page, 'p/a/', 'bruno@birnbaum.example');
    await visit(page, 'c/_/', 'Summer hours', '.EcampaignComposeView #editor');
    await showList(page, 'n/a/', 'PREVIEWED');
    await row(page, 'PREVIEWED').first().click();
    await drawnPage(page, 1).waitFor();
    await visit(page, 'a/a/', 'Office Add-in', '#contentRegion h2');
    await visit(page, 's/_/', 'Email signature', '.sub-module-signature');
    await composeAndDiscard(page);
    await row(page, 'Email signature').waitFor();
  },
};

const mailbox = (name: string, provider: Provider, drives: Record<string, string>): Tour => ({
  name,
  enter: (page, control) => openMailbox(page, provider, control),
  async walk(page) {
    await showFolder(page, provider);
    await openRow(page, 'A plain note');
    await mailBody(page).waitFor();
    await composeAndDiscard(page);
    await showCalendar(page, provider);
    await openRow(page, 'Team breakfast');
    await page.locator('#contentRegion').getByRole('heading', { name: 'Team breakfast' }).waitFor();
    for (const [route, fileName] of Object.entries(drives)) await showList(page, route, fileName);
    await previewAttachment(page);
    await showList(page, 's/_/', 'Email signature');
  },
});

const administration: Tour = {
  name: 'administration',
  enter: (page) => signIn(page, admin),
  async walk(page) {
    await showList(page, 'admin/_/', 'Dashboard');
    for (const [title, content] of Object.entries({ Dashboard: '.counters', 'Manage Users': '[data-view] table' })) {
      await openRow(page, title);
      await page.locator(content).first().waitFor();
    }
    await composeAndDiscard(page);
    await showList(page, 's/_/', 'Email signature');
  },
};

/**
 * The administrator is first, which `leaks.ts` relies on. Outlook is last: once Petra has signed in with Microsoft, the
 * form no longer asks for her password.
 */
export const tours = [
  administration,
  portal,
  mailbox('Gmail', 'google', {}),
  mailbox('Outlook', 'outlook', { 'f/od/': 'To do', 'f/sp/': 'Handbook' }),
];
