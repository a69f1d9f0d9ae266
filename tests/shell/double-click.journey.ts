import { expect, it } from 'vitest';
import { professional, row, signedInPage } from '../support/journey.ts';

it('keeps open what a double click opens, and closes it at the next click', async () => {
  const page = await signedInPage(professional);
  const subject = 'The boiler';
  await row(page, subject).locator('.content-container').click();
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const controls = {
    New: button('New'),
    Menu: button('Menu'),
    folders: page.locator('#folderSelector .panel-header > button'),
    Label: button('Label'),
    Search: button('Search'),
    'menu of a row': row(page, 'Salary for next year').locator('.slide-options'),
    'More of the message': page.locator('#contentRegion').getByRole('button', { name: 'More' }),
    'panel of the details': button('Security Policies'),
  };
  const isOpen = (name: keyof typeof controls) =>
    controls[name].evaluate((one) => 'true' === (one.ariaExpanded ?? one.ariaPressed));
  const names = Object.keys(controls) as Array<keyof typeof controls>;
  const seen: unknown[] = [];
  for (const name of names) {
    await controls[name].dblclick();
    const wasOpen = await isOpen(name);
    if (name === 'Search') await page.keyboard.type('boiler');
    await controls[name].click();
    seen.push([name, wasOpen, await isOpen(name)]);
  }
  expect(seen).toEqual(names.map((name) => [name, true, false]));
});

it('leaves the choice of a folder open after a double click on “Move”', async () => {
  const page = await signedInPage(professional);
  await row(page, 'The boiler').locator('.content-container').click();
  await page.locator('#contentRegion').getByRole('button', { name: 'Move', exact: true }).dblclick();
  // the pointer has not moved, and a later click counts
  await page.getByRole('button', { name: 'Cider press' }).waitFor();
  expect(await page.getByRole('status').getByText('moved').count()).toBe(0);
  await page.mouse.down();
  await page.mouse.up();
  await page.getByRole('status').getByText('moved').waitFor();
});
