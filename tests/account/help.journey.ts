import { expect, it } from 'vitest';
import { control, signedInPage } from '../support/journey.ts';
import { button, openSettings } from './steps.ts';

it('lists the portal’s safe help entries, shows About and writes to the administrator', async () => {
  const menu = {
    help: { enabled: false },
    policiesItem: { enabled: true, link: 'javascript:alert(1)', label: 'Policies' },
    phone: { enabled: true, link: 'tel:123', label: '<b>Call</b>' },
    script: { enabled: true, link: 'javascript:alert(1)', label: 'Script' },
    aboutItem: { enabled: true, link: '', label: 'About us' },
    contactAdminItem: { enabled: true, link: '', label: 'Write to us' },
  };
  await control('POST /settings', { service: { menu } });
  const page = await signedInPage();
  await openSettings(page, 'help');
  const links = page.locator('.menu-section a');
  expect(await links.evaluateAll((all) => all.map((one) => [one.textContent, one.getAttribute('href')]))).toEqual([
    ['Policies', expect.stringMatching(/\/terms$/)],
    ['<b>Call</b>', 'tel:123'],
  ]);

  await button(page, 'About us').click();
  await page.getByRole('dialog', { name: 'About' }).getByText('Subscription Terms').waitFor();
  await page.keyboard.press('Escape');
  await button(page, 'Write to us').click();
  await page
    .locator('.module-content-region')
    .getByText(/Adele|admin@acme/)
    .first()
    .waitFor();
});
