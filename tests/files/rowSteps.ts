import type { Locator, Page } from 'playwright-core';
import { activate } from '../support/ways.ts';

export const wanda = 'wanda@acme.example';

export const dialog = (page: Page): Locator => page.getByRole('alertdialog');

/** Opens a row's menu and clicks an option, even a disabled one. */
export async function chooseOption(row: Locator, name: string): Promise<void> {
  await activate(row.getByRole('button', { name: 'Actions' }));
  await activate(row.getByRole('button', { name, exact: true }), { force: true });
}

export async function chooseFolder(page: Page, name: string): Promise<void> {
  await activate(page.locator('#folder-list-container').getByRole('button').first());
  await activate(page.getByRole('link', { name }));
}

export async function enterPassword(page: Page, password: string): Promise<void> {
  const field = dialog(page).locator('input[type=password]');
  await field.fill(password);
  await field.press('Enter');
}
