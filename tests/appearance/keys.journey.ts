import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { withV6Keys } from '../../src/features/appearance/themes.ts';
import { connectOutlook, signInWithMicrosoft } from '../connectors/microsoft.ts';
import { openFile, openMessage } from '../preview/steps.ts';
import { control, guest, newPage, professional, row, signedInPage, waitForSignInForm } from '../support/journey.ts';
import * as keys from './themeKeys.ts';

/** Without transitions, a new colour can be read at once. */
const still = { reducedMotion: 'reduce' } as const;

/** Hands the page a record as its settings would, and waits until it is in force. */
async function applyTheme(page: Page, record: Record<string, unknown>): Promise<void> {
  const theme = withV6Keys({ ...record, Unread: 'makes an empty record apply' });
  await page.evaluate(`App.themeController.onGetApplicationSettings(${JSON.stringify({ theme })})`);
}

const computed = (page: Page, { selector, property }: keys.Effect) =>
  page.evaluate(
    ({ selector, property }) => {
      const [elements, pseudo] = selector.split('::');
      const element = document.querySelector(elements!);
      return element ? getComputedStyle(element, pseudo && `::${pseudo}`).getPropertyValue(property) : 'none';
    },
    { selector, property },
  );

/** Checks that each style is absent without its key, and present with it. */
async function expectEffects(page: Page, effects: keys.Effect[]): Promise<void> {
  for (const effect of effects) {
    const { key, value, expected, needs = {} } = effect;
    const style = (message: string) => expect.poll(() => computed(page, effect), { message, interval: 10 });
    await applyTheme(page, needs);
    await style(`without ${key}`).not.toContain(expected);
    await applyTheme(page, { ...needs, [key]: value });
    await style(`with ${key}`).toContain(expected);
  }
  await applyTheme(page, {});
}

it('restyles the sign-in page', async () => {
  const page = await newPage(still);
  await page.goto('/acme/');
  await waitForSignInForm(page);
  await expectEffects(page, keys.signInKeys);
});

it('restyles the home screen, the lists and the menus', async () => {
  await control('POST /deployment', { OFFERED_FEATURES: ['google'] });
  // the home screen offers no apps on Linux
  const page = await newPage({ ...still, userAgent: 'Mozilla/5.0 (Windows NT 10.0) Chrome/130.0.0.0 Safari/537.36' });
  await signInWithMicrosoft(page);
  await connectOutlook(page);
  await page.keyboard.press('Escape');
  await page.locator('.main-dashboard [rel=m]').click();
  await row(page).first().waitFor();
  await page.mouse.move(700, 0);
  await page.locator('.footer-apps').waitFor();
  await expectEffects(page, keys.homeKeys);

  await page.locator('.FolderSelector button').first().click();
  await expectEffects(page, keys.folderKeys);
  await row(page).first().locator('.slide-options').press('Enter');
  await expectEffects(page, keys.tileMenuKeys);
  await page.locator('#toggleUserProfileButton').click();
  await page.locator('.profile-toggle').click();
  await expectEffects(page, keys.menuKeys);

  const lists = [
    ['Secure Files', '.FileListItemView', keys.fileKeys],
    ['Documents for Approval', '.EsignatureListItemView', keys.documentKeys],
    ['Settings', '.SettingsListItemView', keys.settingsKeys],
  ] as const;
  for (const [name, tile, effects] of lists) {
    if (name !== 'Secure Files') await page.locator('#toggleUserProfileButton').click();
    await page.locator('.SlideInDashboardView').getByRole('link', { name, exact: true }).click();
    await page.locator(`#moduleListRegion ${tile}`).first().waitFor();
    await expectEffects(page, effects);
  }
  await row(page).first().locator('.info-icon').hover();
  await page.getByRole('tooltip').waitFor();
  await expectEffects(page, keys.tooltipKeys);
});

it('restyles a message at every width, its sheet, the preview and compose', async () => {
  await control('POST /messages', {
    from: guest,
    to: [professional],
    subject: 'Clocks',
    files: ['Offer.pdf'],
    allowForward: false,
  });
  const page = await signedInPage(professional, still);
  await openMessage(page, 'Clocks');
  await page.mouse.move(700, 0);
  await page.locator('.tl-statusbox').first().waitFor();
  await expectEffects(page, keys.messageKeys);

  await page.setViewportSize({ width: 1100, height: 900 });
  await expectEffects(page, keys.laptopKeys);
  await page.setViewportSize({ width: 390, height: 844 });
  await expectEffects(page, keys.phoneKeys);

  await page.setViewportSize({ width: 1440, height: 900 });
  await openFile(page, 'Offer.pdf');
  await page.locator('.preview-toolbar').waitFor();
  await expectEffects(page, keys.previewKeys);

  await page.locator('.floating-compose-button').dispatchEvent('click');
  await page.locator('.composeslip').waitFor();
  await expectEffects(page, keys.composeKeys);
});
