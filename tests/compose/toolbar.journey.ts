import { expect, it } from 'vitest';
import { api, sessionToken, signedInPage } from '../support/journey.ts';
import { goTo, screen } from './steps.ts';

it('shows every button of the toolbar with its whole text in German, also at 400 % zoom and at 20 px', async () => {
  await api('PUT /user/settings', { language: 'de' }, await sessionToken());
  const page = await signedInPage();
  await goTo(page, 'm/am/c/');
  const toolbar = screen(page).locator('.compose-menu:visible');
  await toolbar.locator('.saved-info', { hasText: 'Gespeichert' }).waitFor();

  const cutTexts = () =>
    toolbar.evaluate((bar) => {
      const isCut = ({ scrollWidth, clientWidth }: Element) => scrollWidth > clientWidth;
      // a label of one pixel is hidden, and names its icon
      const labels = [...bar.querySelectorAll('span')].filter(({ clientWidth }) => clientWidth > 1);
      return [bar, ...labels].filter(isCut).map(({ textContent }) => textContent?.trim());
    });
  for (const fontSize of ['', '20px'])
    for (const width of [1440, 900, 390, 360, 320]) {
      await page.setViewportSize({ width, height: 800 });
      await page.evaluate((size) => document.documentElement.style.setProperty('font-size', size), fontSize);
      expect(await cutTexts(), `${width} px ${fontSize}`).toEqual([]);
    }
});
