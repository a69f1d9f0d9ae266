import { expect, it } from 'vitest';
import { body, openCompose } from '../compose/steps.ts';
import { control, professional, signedInPage, sizes } from '../support/journey.ts';

it('shows the whole German word for a signature on a card', async () => {
  const files = [{ name: 'Lease.pdf', type: 'ESignature' }];
  await control('POST /messages', { from: 'wanda@acme.example', to: [professional], files });
  const page = await signedInPage();
  await page.evaluate(`new Promise((done) => App.loadLanguage('de', done))`);
  const word = page.locator('.recent-tracking-card .action-icon', { hasText: 'Unterschrift benötigt' }).first();
  await word.waitFor();
  expect(await word.evaluate((element) => element.scrollWidth - element.clientWidth)).toBe(0);
});

it('gives menus and buttons an edge in forced colours', async () => {
  const page = await signedInPage(professional, { forcedColors: 'active' });
  const button = page.getByRole('button', { name: 'New', exact: true }).first();
  await button.click();
  const menu = page.locator('.dropdown:visible').first();
  await menu.waitFor();
  const edgeOf = (element: Element) => getComputedStyle(element).borderTopWidth;
  expect([await button.evaluate(edgeOf), await menu.evaluate(edgeOf)]).toEqual(['1px', '1px']);
});

it("writes a message's text large enough for phones, which zoom in otherwise", async () => {
  const page = await signedInPage(professional, sizes.phone);
  await openCompose(page);
  const size = await body(page).evaluate((element) => Number.parseFloat(getComputedStyle(element).fontSize));
  expect(size).toBeGreaterThanOrEqual(16);
});
