import type { Locator } from 'playwright-core';
import { expect } from 'vitest';

/** Tabs forward to a control. Fails if it is more than ten stops away, as it is once the focus has been lost. */
export async function tabTo(target: Locator): Promise<void> {
  for (let presses = 0; !(await target.evaluate((element) => element.matches(':focus'))); presses++) {
    expect(presses).toBeLessThan(10);
    await target.page().keyboard.press('Tab');
  }
}

/** Tabs forward to a control, and presses Enter. */
export async function pressByKeyboard(target: Locator): Promise<void> {
  await tabTo(target);
  await target.page().keyboard.press('Enter');
}
