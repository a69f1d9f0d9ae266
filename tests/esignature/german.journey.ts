/*
 * Walks through the signature pages in German at the large text size, in a phone's window, and
 * measures at each stop whether the texts fit. One document is taken through the steps of sending,
 * with its design in between, and then the list, a document to sign and the drawing of a signature
 * are visited. The language is switched first, so that all later texts are the long ones.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { makePdf } from '../../portal/bytes/pdf.ts';
import { switchToLargeGerman } from '../account/steps.ts';
import { goTo } from '../compose/steps.ts';
import { axeViolations, guest, professional, row, signedInPage, sizes } from '../support/journey.ts';
import { tile } from '../upload/steps.ts';
import { designView, skipProcessing, tag, waitForDesign } from './boxSteps.ts';

/** The part is shown and needs no sideways scrolling, a rounded pixel apart, and axe finds nothing on the page. */
async function expectToFit(page: Page, part: Locator): Promise<void> {
  await part.waitFor();
  // scrollWidth exceeds clientWidth when the content is wider than the part.
  const overflow = await part.evaluate((element) => element.scrollWidth - element.clientWidth);
  expect(overflow, `${part}`).toBeLessThanOrEqual(1);
  expect(await axeViolations(page), `${part}`).toEqual([]);
}

it('fits the longest texts at the largest size into the narrowest window', async () => {
  const page = await signedInPage(professional, sizes.phone);
  await switchToLargeGerman(page);
  // Steps and buttons are found by class where possible, since their names are now German.
  const step = (name: string) => page.locator(`.EsignatureCompose .step.${name}`);
  const next = () => page.locator('.step-buttons .btn-primary').click();

  await goTo(page, 'd/cd/');
  const lease = { name: 'Mietvertrag.pdf', mimeType: 'application/pdf', buffer: await makePdf('Lease', ['One room']) };
  await step('initial').locator('input[type=file]').setInputFiles(lease);
  await tile(page, 'Mietvertrag').waitFor();
  await expectToFit(page, step('initial'));
  await next();
  await page.locator('#esignature-to-1').fill(guest);
  await page.locator('#esignature-to-2').fill(professional);
  await page.locator('.order-check input').check();
  await expectToFit(page, step('to'));
  await next();
  await page.locator('#esignature-cc-1').fill('konrad@acme.example');
  await expectToFit(page, step('cc'));
  await next();
  await expectToFit(page, step('confirm'));

  await skipProcessing(page);
  await tile(page, 'Mietvertrag')
    .getByRole('button', { name: /^Aktionen/ })
    .click();
  await tile(page, 'Mietvertrag').locator('.tile-slide-in-menu .icon-design').click();
  // The design opens on top of the confirm step, and its footer button leads back there, so that
  // next() can go on to the last step.
  await waitForDesign(page);
  await tag(page, professional, 'Signature').click();
  await expectToFit(page, page.locator('.design-options'));
  await page.locator('#design-qr-code').check();
  await expectToFit(page, page.locator('.qrcode-hint'));
  await designView(page).locator('footer .btn-primary').click();
  await next();
  await expectToFit(page, step('complete'));

  // The document just sent has to be in the list, so this comes after the complete step.
  await goTo(page, 'd/a/');
  await expectToFit(page, row(page, 'Mietvertrag').first());
  await row(page, 'Floor plans').getByRole('link').click();
  await expectToFit(page, page.locator('.esignaturePlaceholder').first());

  await goTo(page, 's/a/v/esignature');
  await page.locator('.designModeButton').click();
  await page.locator('.signature .draw').click();
  await expectToFit(page, page.locator('.signature-view'));
});
