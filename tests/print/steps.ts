import type { Page } from 'playwright-core';
import { expect } from 'vitest';

/** Replaces the browser's print dialog with one that stays open until `paper` closes it. */
export const holdPrintDialog = (page: Page): Promise<void> =>
  page.evaluate(() => {
    window.print = () => document.body.setAttribute('data-printing', '');
  });

/** Waits for the print dialog, and returns the text on paper. */
export async function paper(page: Page): Promise<string> {
  await page.locator('body[data-printing]').waitFor();
  const view = page.locator('.print-view');
  expect(await view.isVisible()).toBe(false);
  await page.emulateMedia({ media: 'print' });
  expect(await page.locator('.main-page').isVisible()).toBe(false);
  const text = [await view.innerText(), ...(await view.locator('.print-body p').allInnerTexts())].join('\n');
  // printing to PDF fires "afterprint", as closing the dialog does
  await page.pdf();
  await page.emulateMedia({ media: null });
  await page.evaluate(() => document.body.removeAttribute('data-printing'));
  return text;
}
