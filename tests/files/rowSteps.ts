import type { Locator, Page } from 'playwright-core';

export const wanda = 'wanda@acme.example';

export const dialog = (page: Page): Locator => page.getByRole('alertdialog');

/** Opens a row's menu and clicks an option, even a disabled one. */
export async function chooseOption(row: Locator, name: string): Promise<void> {
  await row.getByRole('button', { name: 'Actions' }).click();
  await row.getByRole('button', { name, exact: true }).click({ force: true });
}

export async function enterPassword(page: Page, password: string): Promise<void> {
  const field = dialog(page).locator('input[type=password]');
  await field.fill(password);
  await field.press('Enter');
}
