import type { Locator, Page } from 'playwright-core';
import { expect } from 'vitest';

/**
 * Tabs to a control, backwards if it stands before the focus, as a person would. Fails after `maxStops`: a low number
 * also finds a focus that has been lost, because it then starts from the top of the page.
 */
export async function tabTo(control: Locator, maxStops = 10): Promise<void> {
  await control.waitFor();
  for (let stop = 0; stop <= maxStops; stop++) {
    const key = await control.evaluate((element) => {
      const focused = document.activeElement ?? document.body;
      if (element === focused) return undefined;
      return focused.compareDocumentPosition(element) & Node.DOCUMENT_POSITION_PRECEDING ? 'Shift+Tab' : 'Tab';
    });
    if (!key) return;
    await control.page().keyboard.press(key);
  }
  throw new Error(`The Tab key does not reach ${control} within ${maxStops} stops.`);
}

/** Tabs to a control, and presses Enter. */
export async function pressByKeyboard(control: Locator, maxStops?: number): Promise<void> {
  await tabTo(control, maxStops);
  await control.page().keyboard.press('Enter');
}

/** Waits until the focus is on an element that assistive technology calls this, such as `button "Reply"`. */
export async function expectFocus(page: Page, roleAndName: string | RegExp): Promise<void> {
  const focused = async () => {
    const elements = page.locator(':focus');
    if ((await elements.count()) === 0) return 'nothing';
    return (await elements.first().ariaSnapshot()).split('\n')[0]!.replace(/^- '?/, '');
  };
  await expect.poll(focused).toMatch(roleAndName);
}

/** Waits until a live region has the text, which a screen reader then says wherever the focus is. */
export const expectSpoken = (page: Page, text: string | RegExp): Promise<void> =>
  page.locator('[role=status], [role=log], [role=alert]').getByText(text).first().waitFor({ state: 'attached' });
