import type { Frame, Locator, Page } from 'playwright-core';
import { row } from '../support/steps.ts';

export const archive = 'Everything from the boatyard archive';

export const preview = (page: Page | Frame): Locator => page.locator('.attachment-preview-view');

export const pageField = (page: Page): Locator => preview(page).getByRole('textbox', { name: 'Page', exact: true });

export const drawnPage = (page: Page | Frame, number: number): Locator =>
  preview(page).locator(`canvas.canvas-${number}`);

export const fileTile = (page: Page | Frame, name: string): Locator =>
  page.locator('.msg-attachments:not([inert]) .attachment:visible', { hasText: name });

export async function openMessage(page: Page | Frame, subject: string): Promise<void> {
  await row(page, subject).first().getByRole('link').first().click();
  await page.locator('.msg-attachments .attachment').first().waitFor();
}

/** Opens the sample message with the files that are hard to preview, and lists all of them. */
export async function openArchive(page: Page): Promise<void> {
  await row(page).first().waitFor();
  while ((await row(page, archive).count()) === 0) await row(page).last().scrollIntoViewIfNeeded();
  await openMessage(page, archive);
  await page.locator('.msg-attachments').getByRole('button', { name: 'Show all' }).click();
}

export const openFile = (page: Page | Frame, name: string): Promise<void> =>
  fileTile(page, name).locator('.name').click();

export const closePreview = (page: Page): Promise<void> =>
  preview(page).locator('#close-preview-button:visible, #back-preview-button:visible').click();

/** A rectangle in page units, from the top left of a page that is `pageWidth` wide. */
type Area = Record<'x' | 'y' | 'width' | 'height' | 'pageWidth', number>;

/** How many pixels of a canvas, or of an area on it, are dark, and how many are red. */
export const inkOf = (canvas: Locator, area?: Area): Promise<{ dark: number; red: number }> =>
  canvas.evaluate((element: HTMLCanvasElement, area) => {
    const { x = 0, y = 0, width = element.width, height = element.height, pageWidth = element.width } = area ?? {};
    const scale = element.width / pageWidth;
    const { data } = element.getContext('2d')!.getImageData(x * scale, y * scale, width * scale, height * scale);
    const ink = { dark: 0, red: 0 };
    for (let at = 0; at < data.length; at += 4) if (data[at + 1]! < 100) ink[data[at]! > 150 ? 'red' : 'dark']++;
    return ink;
  }, area);
