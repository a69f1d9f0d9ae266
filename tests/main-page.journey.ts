/*
 * Signs in, opens the first message and returns to the list, once for each screen size. The list
 * and the open message are both run through axe, whose script is read from disk once and put into
 * the page for every check. A single violation fails the test.
 */
import { readFileSync } from 'node:fs';
import type { AxeResults } from 'axe-core';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { newPage, sizes, useBrowser } from './browser';

useBrowser();

/**
 * The path is relative to the working directory, so the tests must be started from the folder that
 * holds `node_modules`.
 */
const axe = readFileSync('node_modules/axe-core/axe.min.js', 'utf8');

async function signIn(page: Page, address = '/acme/'): Promise<void> {
  await page.goto(address);
  await page.getByLabel('Email address').fill('professional@acme.example');
  await page.keyboard.press('Enter');
  // `:visible` passes over password fields that are in the document but hidden.
  await page.locator('input[type=password]:visible').first().fill('Quorvel-1');
  await page.keyboard.press('Enter');
  await page.locator('#moduleListRegion .tile').first().waitFor();
}

/** What a check finds that would keep somebody from using the page. */
async function barriers(page: Page): Promise<string[]> {
  // Evaluating the source defines the global `axe` that the next call uses; a page load would
  // remove it, so each check brings it along.
  await page.evaluate(axe);
  const { violations } = await page.evaluate(() =>
    (globalThis as unknown as { axe: { run(): Promise<AxeResults> } }).axe.run(),
  );
  // One line for each broken rule, with its elements cut to 120 characters to keep a failure
  // readable. An empty list means that axe found no violation.
  return violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html.slice(0, 120)).join(' | ')}`);
}

it.each(Object.entries(sizes))('opens a message and comes back on a %s', async (name, size) => {
  const { page } = await newPage(size);
  await signIn(page);
  expect(await barriers(page)).toEqual([]);
  const list = page.url();
  const firstRow = page.locator('#moduleListRegion .content-container').first();
  await firstRow.click();
  await page.waitForURL(/\/v\/\w+\/$/);
  const isPhone = name === 'phone';
  // On a phone the message takes the place of the list; on other sizes the list stays visible
  // beside it.
  expect(await firstRow.isVisible()).toBe(!isPhone);
  expect(await barriers(page)).toEqual([]);
  // Phones go back by the button in the page, other sizes by the browser history; both must lead
  // to the address noted before.
  await (isPhone ? page.getByRole('button', { name: 'Back' }).click() : page.goBack());
  await page.waitForURL(list);
  await firstRow.waitFor();
});
