/*
 * Drives the campaign slides of a signed-in professional with the keyboard, once to generate
 * identifiers and once to send a campaign. The first journey goes through naming, copying and
 * confirming for each form, then compares the clipboard with the guid that the API returns for
 * that name. The second starts at the slide, fills in the campaign, imports one recipient and
 * sends it, and stops on the way to check the layout and accessibility of what is on the screen.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { switchToLargeGerman } from '../account/steps.ts';
import { goTo } from '../compose/steps.ts';
import { api, axeViolations, everySize, professional, row, sessionToken, signedInPage } from '../support/journey.ts';
import { pressByKeyboard, tabTo } from '../support/keyboard.ts';
import { button, screen, wheel } from './steps.ts';

const slideButton = (page: Page, name: string) => page.locator('.slide').getByRole('button', { name });

/**
 * Content wider than its box by more than one pixel counts as overflow, so a box with clientWidth
 * 300 passes at scrollWidth 301 and fails at 302. The class names are collected instead of a
 * count, so that a failure tells which box is too narrow.
 */
async function expectToFit(page: Page): Promise<void> {
  const overflowing = await page
    .locator('.slide, .slide-card, .EcampaignComposeView, .campaign-main .toolbar, .charts-container')
    .evaluateAll((boxes) => boxes.filter((box) => box.scrollWidth > box.clientWidth + 1).map((box) => box.className));
  expect(overflowing).toEqual([]);
  expect(await axeViolations(page)).toEqual([]);
}

it('generates an identifier and copies it in both forms, by keyboard', async () => {
  const page = await signedInPage(professional, { permissions: ['clipboard-read', 'clipboard-write'] });
  await goTo(page, 'c/');
  await slideButton(page, 'Generate identifier').focus();

  // GUID in the third column is a placeholder, replaced below by the guid that the search finds
  // for the campaign of the same pass.
  for (const [name, copy, form] of [
    ['Orchard', 'Copy campaign identifier', '"campaignGuid": "GUID"'],
    ['Gateway', 'Copy x-header', 'x-trackleaf-campaign-id:GUID'],
  ] as const) {
    await pressByKeyboard(slideButton(page, 'Generate identifier'));
    await tabTo(page.getByRole('textbox', { name: 'Campaign name' }));
    // The line break is typed as Enter, which submits the name.
    await page.keyboard.type(`${name}\n`);
    await pressByKeyboard(slideButton(page, copy));
    await page.getByText('has been copied to clipboard').waitFor();
    await pressByKeyboard(page.getByRole('alertdialog').getByRole('button', { name: 'OK' }));
    await row(page, name).waitFor();

    const { results } = await api(
      `GET /campaigns/search?filter={searchCriteria:${name}}`,
      undefined,
      await sessionToken(),
    );
    // An array must match in length too, so a second campaign found under this name would fail
    // here.
    expect(results).toMatchObject([{ name, mode: 'manual' }]);
    expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(form.replace('GUID', results[0].guid));
  }
});

it.each(everySize.slice(0, 2))('leads to a sent campaign by keyboard, in German at 20 px, on a %s', async (_, size) => {
  const page = await signedInPage(professional, size);
  await switchToLargeGerman(page);
  await goTo(page, 'c/');
  await slideButton(page, 'Kampagne starten').waitFor();
  await expectToFit(page);
  await slideButton(page, 'Kampagne starten').press('Enter');

  await tabTo(page.locator('#campaignName'));
  await page.keyboard.type('Herbst');
  await pressByKeyboard(screen(page).locator('.panel-body > .btn-primary'));
  await page.locator('#messageSubject').waitFor();
  // The wait for the chooser is set up before the key press, since an event that fires earlier
  // would be missed.
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    pressByKeyboard(button(page, 'Empfänger hinzufügen')),
  ]);
  await chooser.setFiles({ name: 'list.csv', mimeType: 'text/csv', buffer: Buffer.from('r1@bulk.example') });
  await screen(page).locator('.import-note').waitFor();
  await pressByKeyboard(button(page, 'Empfänger anzeigen'));
  await screen(page).getByText('r1@bulk.example').waitFor();
  await tabTo(page.locator('#messageSubject'));
  await page.keyboard.type('Ernte');
  await expectToFit(page);

  await button(page, 'Starten').press('Enter');
  await wheel(page, 'Gesendet').getByText('1 / 1').waitFor();
  // The refresh counts as finished once the button is enabled again; only then is the layout
  // measured.
  await pressByKeyboard(button(page, 'Aktualisieren'));
  await screen(page).locator('.refresh-btn[aria-disabled=false]').waitFor();
  await expectToFit(page);
});
