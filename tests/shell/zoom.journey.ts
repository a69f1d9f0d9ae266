import { expect, it } from 'vitest';
import { addRecipient, openCompose } from '../compose/steps.ts';
import { guest, professional, signedInPage } from '../support/journey.ts';

it('shows what has the focus at a zoom of 400 %, and scrolls nothing but the message', async () => {
  const page = await signedInPage(professional, { viewport: { width: 360, height: 225 } });
  await openCompose(page);
  const hidden: string[] = [];
  for (const key of [...Array(14).fill('Tab'), ...Array(14).fill('Shift+Tab')]) {
    await page.keyboard.press(key);
    const name = await page.evaluate(() => {
      const focused = document.activeElement!;
      const { x, y, width, height } = focused.getBoundingClientRect();
      const top = document.elementFromPoint(x + width / 2, y + Math.min(height / 2, 20));
      return focused.contains(top) || top?.contains(focused) ? '' : focused.outerHTML.slice(0, 100);
    });
    if (name) hidden.push(`${key}: ${name}`);
  }
  expect(hidden).toEqual([]);

  await addRecipient(page, guest);
  await page.locator('.announcements p').waitFor({ state: 'attached' });
  expect(await page.evaluate(() => document.documentElement.scrollHeight <= innerHeight)).toBe(true);
});
