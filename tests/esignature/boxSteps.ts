import type { Locator, Page } from 'playwright-core';

interface Point {
  x: number;
  y: number;
}

export const designView = (page: Page): Locator => page.locator('.EsignatureDesignView');

export const pdfPage = (page: Page, number: number): Locator => page.locator(`.pdf-page[data-page="${number}"]`);

export const boxesOn = (page: Page, number: number): Locator => pdfPage(page, number).locator('.esignaturePlaceholder');

export const tag = (page: Page, email: string, type: 'Signature' | 'Initials'): Locator =>
  page.locator(`.tag[data-email="${email}"][data-type="${type}"]`);

export const waitForDesign = (page: Page): Promise<void> =>
  designView(page).locator('footer .btn-primary:enabled').waitFor();

/** A document cannot be designed in the first five seconds after its upload. */
export const skipProcessing = (page: Page): Promise<void> => page.clock.setSystemTime(Date.now() + 10_000);

export async function saveAndClose(page: Page): Promise<void> {
  await designView(page).getByRole('button', { name: 'Save & close' }).click();
  await designView(page).waitFor({ state: 'detached' });
}

/** A point on the screen, given from an element's top left corner. */
export async function pointIn(element: Locator, x: number, y: number): Promise<Point> {
  const box = (await element.boundingBox())!;
  return { x: box.x + x, y: box.y + y };
}

/** Presses at `from` and moves to `to`, without releasing. */
export async function startDrag(page: Page, from: Point, to: Point): Promise<void> {
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  await page.mouse.move(to.x, to.y, { steps: 2 });
}

export async function drag(page: Page, from: Point, to: Point): Promise<void> {
  await startDrag(page, from, to);
  await page.mouse.up();
}

export async function dragByFinger(page: Page, from: Point, to: Point): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [from] });
  await session.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [to] });
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

/** Where a box is shown, in whole page units from the top left corner of its page. */
export const shownAt = (box: Locator, pageWidth: number): Promise<Point> =>
  box.evaluate((element, width) => {
    const page = element.closest('.pdf-page')!.getBoundingClientRect();
    const { left, top } = element.getBoundingClientRect();
    const scale = page.width / width;
    return { x: Math.round((left - page.left) / scale), y: Math.round((top - page.top) / scale) };
  }, pageWidth);
