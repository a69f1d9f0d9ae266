import { it } from 'vitest';
import { control, guest, newPage, professional, row, signIn } from '../support/journey.ts';

it('signs in and opens a message with a link without the features that Safari 17.0 lacks', async () => {
  const body = '<p><a href="https://clocks.example/">Our clocks</a></p>';
  await control('POST /messages', { from: guest, to: [professional], subject: 'With a link', body });
  const page = await newPage();
  await page.addInitScript(`
    delete AbortSignal.any; delete URL.canParse; delete URL.parse; delete Promise.withResolvers;
    delete Object.groupBy; delete Map.groupBy; delete window.requestIdleCallback; delete Element.prototype.checkVisibility;
    for (const name of ['union', 'intersection', 'difference', 'isSubsetOf']) delete Set.prototype[name];`);
  await signIn(page);
  await row(page, 'With a link').click();
  await page.getByRole('link', { name: 'Our clocks' }).waitFor();
});

it('tells the user of a browser that lacks a required feature', async () => {
  const page = await newPage();
  await page.addInitScript('delete Array.prototype.toSorted');
  await page.goto('/acme/', { waitUntil: 'commit' });
  await page.getByRole('heading', { name: 'Your browser is not supported.' }).waitFor();
});
