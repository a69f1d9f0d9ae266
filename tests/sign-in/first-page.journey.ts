import { expect, it } from 'vitest';
import { everySize, newPage, takeConsoleErrors } from '../support/journey.ts';

it.each(everySize)('shows the portal and its sign-in form on a %s', async (_, size) => {
  const page = await newPage(size);
  await page.goto('/acme/');
  await page.getByText('Acme Advisers').first().waitFor();
  expect(await page.getByLabel('Email address').isVisible()).toBe(true);
  expect(takeConsoleErrors(page)).toEqual([]);
});
