import type { BrowserContextOptions, Frame, Page } from 'playwright-core';
import { goTo, notice, press } from '../compose/steps.ts';
import { bare } from '../realtime/channel.ts';
import { control, professional, signedInPage } from '../support/journey.ts';
import { drawnPage, preview } from './steps.ts';

export const wanda = 'wanda@acme.example';

export const toSign = (name: string, more: object = {}) => ({ name, type: 'ESignature', ...more });

/** Delivers the message "Fences", by default from Wanda to Petra with one document. Returns the files' guids. */
export async function deliverToSign(message: object = {}): Promise<string[]> {
  const defaults = { from: wanda, to: [professional], subject: 'Fences', files: [toSign('Lease.pdf')] };
  return (await control('POST /messages', { ...defaults, ...message })).attachmentGuids;
}

export async function waitForDocument(page: Page | Frame): Promise<void> {
  await drawnPage(page, 1).waitFor();
  await page.locator('.main-page-loader').waitFor({ state: 'hidden' });
}

/** Signs in, and opens the document in the module of documents. */
export async function openDocument(guid = '', user = professional, size?: BrowserContextOptions): Promise<Page> {
  const page = await signedInPage(user, size);
  await goTo(page, `d/a/v/${bare(guid)}/`);
  return page;
}

export async function submitName(page: Page | Frame, name = 'Petra Probe'): Promise<void> {
  await preview(page).locator('#requireSign').fill(name);
  await preview(page).locator('#esignButton').click();
}

export async function signByName(page: Page | Frame, name?: string): Promise<void> {
  await submitName(page, name);
  await press(page, 'Yes, sign with this signature');
}

export const waitForOffer = (page: Page | Frame): Promise<void> =>
  notice(page).getByRole('heading', { name: 'Success – document signed' }).waitFor();

/** Waits for an alert with this text, and dismisses it. */
export async function acknowledge(page: Page, text: string): Promise<void> {
  await notice(page).getByText(text).waitFor();
  await press(page, 'OK');
}

export async function signRequests(): Promise<Array<{ status: number; headers: Record<string, string> }>> {
  const requests = await control('GET /requests');
  return requests.filter(({ path }: { path: string }) => /attachments\/.*\/signature$/.test(path));
}
