import { expect, it } from 'vitest';
import { axeViolations, everySize, professional, signedInPage } from '../support/journey.ts';

it.each(everySize)('opens a message and returns to the list on a %s', async (name, size) => {
  const page = await signedInPage(professional, size);
  expect(await axeViolations(page)).toEqual([]);
  const list = page.url();
  const firstRow = page.locator('#moduleListRegion .content-container').first();
  await firstRow.click();
  await page.waitForURL(/\/v\/\w+\/$/);
  const isPhone = name === 'phone';
  expect(await firstRow.isVisible()).toBe(!isPhone);
  expect(await axeViolations(page)).toEqual([]);
  await (isPhone ? page.getByRole('button', { name: 'Back' }).click() : page.goBack());
  await page.waitForURL(list);
  await firstRow.waitFor();
});
