import { expect, it } from 'vitest';
import { closePreview, drawnPage, inkOf, openArchive, openFile, preview } from '../preview/steps.ts';
import { control, guest, newPage, professional, row, signedInPage, signIn } from '../support/journey.ts';

/** Removes what Safari 17.0 lacks, from a page or a worker. */
const removeFeatures = `
  delete AbortSignal.any; delete URL.canParse; delete URL.parse; delete Promise.withResolvers;
  delete Object.groupBy; delete Map.groupBy; delete self.requestIdleCallback;
  delete ArrayBuffer.prototype.transferToFixedLength; delete Response.prototype.bytes;
  for (const name of ['union', 'intersection', 'difference', 'isSubsetOf']) delete Set.prototype[name];
  if (self.Element) delete Element.prototype.checkVisibility;`;

it('signs in and opens a message with a link without the features that Safari 17.0 lacks', async () => {
  const body = '<p><a href="https://clocks.example/">Our clocks</a></p>';
  await control('POST /messages', { from: guest, to: [professional], subject: 'With a link', body });
  const page = await newPage();
  await page.addInitScript(removeFeatures);
  await signIn(page);
  await row(page, 'With a link').click();
  await page.getByRole('link', { name: 'Our clocks' }).waitFor();
});

it('shows its icons where CSS cannot round', async () => {
  const page = await newPage();
  await page.route('**/*.css', async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, body: (await response.text()).replaceAll('round(', 'unknown(') });
  });
  await signIn(page);
  const icon = page.locator('#moduleListPanel [class*="icon-"]').first();
  await icon.waitFor();
  const width = await icon.evaluate((element) => Number.parseFloat(getComputedStyle(element, '::before').width));
  expect(width).toBeGreaterThan(10);
});

it.each([
  ['', ''],
  [', where no worker starts', 'delete self.Worker'],
])('shows the pages of a PDF and their text without the features that Safari 17.0 lacks%s', async (_, more) => {
  const page = await signedInPage();
  await page.addInitScript(`${removeFeatures} ${more}`);
  await page.route(/pdf\.worker/, async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, body: `${removeFeatures};${await response.text()}` });
  });
  await page.reload();
  await openArchive(page);
  // Each fetches a file for its fonts.
  for (const name of ['Japanese', 'Dingbats']) {
    await openFile(page, name);
    await preview(page).getByRole('heading', { name }).waitFor();
    expect((await inkOf(drawnPage(page, 1))).dark, name).toBeGreaterThan(200);
    await preview(page).locator('.page-text [role=presentation]').first().waitFor({ state: 'attached' });
    await closePreview(page);
  }
});

it('tells the user of a browser that lacks a required feature', async () => {
  const page = await newPage();
  await page.addInitScript('delete Array.prototype.toSorted');
  await page.goto('/acme/', { waitUntil: 'commit' });
  await page.getByRole('heading', { name: 'Your browser is not supported.' }).waitFor();
});
