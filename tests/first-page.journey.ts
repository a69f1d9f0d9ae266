import { expect, it } from 'vitest';
import { newPage, sizes, useBrowser } from './browser';

useBrowser();

it.each(Object.entries(sizes))('shows the portal and its sign-in form on a %s', async (_, size) => {
  const { page, complaints } = await newPage(size);
  await page.goto('/acme/');
  await page.getByText('Acme Advisers').first().waitFor();
  expect(await page.getByLabel('Email address').isVisible()).toBe(true);
  expect(complaints).toEqual([]);
});
