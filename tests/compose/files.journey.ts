import type { Page, Route } from 'playwright-core';
import { expect, it } from 'vitest';
import { api, control, guest, professional, sessionToken, signedInPage } from '../support/journey.ts';
import { body, notice, openCompose, typeInBody } from './steps.ts';

async function receive(more: object = {}): Promise<{ messageGuid: string; attachmentGuids: string[] }> {
  const files = ['Offer.pdf', 'Prices.pdf'];
  return control('POST /messages', { from: guest, to: [professional], subject: 'Clocks', files, ...more });
}

/** The files of the draft that was saved last. */
async function draftFiles(): Promise<string[]> {
  const requests: Array<{ path: string; body: { messageGuid: string } }> = await control('GET /requests');
  const guid = requests.findLast(({ path }) => path.endsWith('/save'))?.body.messageGuid;
  const { attachments = [] } = await api(`GET /messages/${guid}`, undefined, await sessionToken());
  return attachments.map(({ fileName }: { fileName: string }) => fileName).sort();
}

/** Returns a function that tells what compose has handed to the sheet: each listing, and each request to link. */
async function watchSheet(page: Page): Promise<() => Promise<string[]>> {
  await page.evaluate(`
    window.handed = [];
    App.vent.on('link:attachments', () => handed.push('link'));
    App.vent.on('view:trackleaf:module:list:attachments', (files) =>
      handed.push((files ?? []).map(({ fileName, isSelected }) => fileName + (isSelected ? ' ticked' : '')).join(', ')));
  `);
  return () => page.evaluate('handed');
}

it('has the parent’s files linked to a forward once it is saved', async () => {
  const { messageGuid } = await receive();
  const page = await signedInPage();
  const handed = await watchSheet(page);
  const save = new Promise<Route>((resolve) => page.route('**/save', resolve, { times: 1 }));
  await openCompose(page, `m/am/f/${messageGuid}/`);
  expect(await handed()).toEqual(['Offer.pdf, Prices.pdf']);
  await (await save).continue();
  await expect.poll(handed).toEqual(['Offer.pdf, Prices.pdf', 'link']);
});

it('lists the files of a reopened reply together with its parent’s', async () => {
  const parent = await receive();
  const reply = { from: professional, to: [guest], isDraft: true, parentGuid: parent.messageGuid, action: 'reply' };
  const { messageGuid } = await receive({ ...reply, files: ['Answer.pdf'] });
  const page = await signedInPage();
  const handed = await watchSheet(page);
  await openCompose(page, `m/d/c/${messageGuid}/`);
  await expect.poll(handed).toContain('Answer.pdf ticked, Offer.pdf, Prices.pdf');
});

it('links stored files without losing typed text, and tells of one that is refused', async () => {
  const { attachmentGuids } = await receive();
  const page = await signedInPage();
  const handed = await watchSheet(page);
  await openCompose(page);
  await typeInBody(page, 'Tick');
  const guids = [attachmentGuids[0], '0'.repeat(32)];
  await page.evaluate(`App.vent.pub('compose:link:attachments', ${JSON.stringify(guids)})`);
  await notice(page).waitFor();
  await page.waitForURL(/\/c\/\w{32}\/$/);
  expect(await draftFiles()).toEqual(['Offer.pdf']);
  expect(await handed()).toEqual(['Offer.pdf ticked']);
  expect(await body(page).innerText()).toContain('Tick');
});

it('attaches the rows ticked in Files, and names the protected ones that it leaves out', async () => {
  const [plain = '', locked = ''] = (await receive()).attachmentGuids;
  const page = await signedInPage();
  const checkedHashData = {
    [plain]: { attachmentOptions: { fyeoType: 'Disabled' } },
    [locked]: { subject: '<i>Prices</i>', attachmentOptions: { fyeoType: 'UniquePassword' } },
  };
  await page.evaluate(`App.setRoute({ action: 'c' }, ${JSON.stringify({ lastRoute: 'f', checkedHashData })})`);
  await notice(page).getByText('<i>Prices</i>').waitFor();
  await expect.poll(draftFiles).toEqual(['Offer.pdf']);
});
