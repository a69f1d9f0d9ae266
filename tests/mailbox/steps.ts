// Steps in a connected mailbox, for journeys and measurements.
import type { Page } from 'playwright-core';
import { connectGoogle } from '../connectors/busSteps.ts';
import { connectOutlook, signInWithMicrosoft } from '../connectors/microsoft.ts';
import type { Service } from '../support/service.ts';
import { row, signIn } from '../support/steps.ts';

/**
 * `as const` keeps the two literal names, from which `Provider` is derived; a name added here
 * extends the type and the tests that loop over the list.
 */
export const providers = ['outlook', 'google'] as const;
export type Provider = (typeof providers)[number];

/**
 * The folder `inbox` becomes `o/inbox` for Outlook but `g/INBOX` for Google. The wait ends at the
 * first list item, so the folder must hold at least one message.
 */
export async function showFolder(page: Page, provider: Provider, folder = 'inbox'): Promise<void> {
  const route = provider === 'outlook' ? `o/${folder}` : `g/${folder.toUpperCase()}`;
  // The callback runs in the browser and cannot see variables of the test, so the route is handed
  // over as an argument. Setting the hash alone does not reload the page.
  await page.evaluate((route) => location.assign(`#${route}`), route);
  await page
    .locator(provider === 'outlook' ? '.OutlookListItemView' : '.GmailListItemView')
    .first()
    .waitFor();
}

/** Signs Petra in on a blank page, connects her account and shows its inbox. */
export async function openMailbox(page: Page, provider: Provider, control: Service['control']): Promise<void> {
  if (provider === 'outlook') {
    await signInWithMicrosoft(page);
    await connectOutlook(page);
  } else {
    await control('POST /deployment', { OFFERED_FEATURES: ['google'] });
    await signIn(page);
    await connectGoogle(page);
  }
  await showFolder(page, provider);
}

/**
 * Several rows may contain the text; the first one is opened.
 */
export const openRow = (page: Page, text: string): Promise<void> => row(page, text).first().getByRole('link').click();

/**
 * The mail is shown in a frame of its own, which locators on the page do not reach into.
 */
export const mailBody = (page: Page) => page.frameLocator('.message-iframe').locator('body');

/** Shows the upcoming ("u") or the past ("p") events. */
export async function showCalendar(page: Page, provider: Provider, period: 'u' | 'p' = 'u'): Promise<void> {
  // Google with `p` gives `gc/gp`. The row awaited next differs by period, so it also shows that
  // the right list has come.
  await page.evaluate((route) => location.assign(`#${route}`), `${provider[0]}c/${provider[0]}${period}`);
  await row(page, period === 'u' ? 'Team breakfast' : 'Tax workshop').waitFor();
}
