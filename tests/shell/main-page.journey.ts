import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { addRecipient, goTo, notice, press, sendButton, typeInBody } from '../compose/steps.ts';
import {
  admin,
  axeViolations,
  everySize,
  guest,
  newPage,
  professional,
  resumeSession,
  row,
  signedInPage,
  sizes,
} from '../support/journey.ts';
import { phones } from '../support/phoneShell.ts';
import { sheet } from '../trackleaf/steps.ts';

it.each(everySize)('opens a message and returns to the list on a %s', async (name, size) => {
  const page = await signedInPage(professional, size);
  expect(await axeViolations(page)).toEqual([]);
  const list = page.url();
  const firstRow = page.locator('#moduleListRegion .content-container').first();
  await firstRow.click();
  await page.waitForURL(/\/v\/\w+\/$/);
  const isPhone = name === 'phone';
  expect(await firstRow.isVisible()).toBe(!isPhone);
  expect(await axeViolations(page)).toEqual([]);
  await (isPhone ? page.getByRole('button', { name: 'Back' }).click() : page.goBack());
  await page.waitForURL(list);
  await firstRow.waitFor();
});

const hasFocus = (target: Locator) => expect.poll(() => target.evaluate((one) => one.matches(':focus'))).toBe(true);
const link = (page: Page, text: string) => row(page, text).locator('.content-container');
const heading = (page: Page, name: string | RegExp) => page.locator('main').getByRole('heading', { name });

it('in one column, leads the focus into a message, its details and back to where it came from', async () => {
  const page = await signedInPage(professional, sizes.phone);
  const subject = 'The coffee machine is fine';
  const back = () => page.getByRole('button', { name: 'Back' }).and(page.locator(':visible')).press('Enter');
  await link(page, subject).press('Enter');
  await hasFocus(heading(page, subject));
  const details = page.getByRole('button', { name: 'View Message Details' });
  await details.press('Enter');
  await hasFocus(heading(page, 'Message Details'));
  await back();
  await hasFocus(details);
  await back();
  await hasFocus(link(page, subject));
});

it('leads the focus to the heading of what the keyboard has opened from a card, a row or the menu “New”', async () => {
  const page = await signedInPage(admin);
  await goTo(page, 'admin/');
  await page.getByRole('button', { name: 'Add Users' }).press('Enter');
  await hasFocus(heading(page, 'Building your Secure Community'));
  for (const [module, name, title] of [
    ['s/_/', 'Language', 'Update your name and language'],
    ['a/_/', 'Add-in', 'Add-in'],
  ]) {
    await goTo(page, module!);
    await link(page, name!).first().press('Enter');
    await hasFocus(heading(page, title!));
  }
  for (const [entry, title] of [
    ['Audit document', /^Audit/],
    ['Bulk-Send Campaigns', 'Creating a new campaign'],
  ] as const) {
    await page.getByRole('button', { name: 'New', exact: true }).press('Enter');
    await page.getByRole('button', { name: entry }).press('Enter');
    await hasFocus(heading(page, title));
  }
});

it('returns the focus to the list that Back brings, also from a row of another folder or module', async () => {
  const page = await signedInPage();
  // the row opens in the folder "a"
  await goTo(page, 'f/_/');
  await link(page, 'Quarter.csv').press('Enter');
  await page.getByRole('group', { name: 'Quarter' }).waitFor();
  await page.goBack();
  await hasFocus(link(page, 'Quarter.csv'));
  await page.goBack();
  await hasFocus(page.getByRole('list', { name: 'Secure Messages' }));
});

it('marks the module, the open row and a dialog by a line in forced colours', async () => {
  const page = await signedInPage(professional, { forcedColors: 'active' });
  await row(page).first().click();
  await page.evaluate("App.vent.pub('alert:event', { text: 'Hello' })");
  const marked = ['.dashboard-module[aria-current]', '.tile.active', 'dialog[open]'];
  for (const place of marked) {
    const lineOf = (one: Element) => {
      const { borderTopWidth, outlineStyle } = getComputedStyle(one);
      return borderTopWidth !== '0px' || outlineStyle === 'solid';
    };
    expect(await page.locator(place).first().evaluate(lineOf), place).toBe(true);
  }
});

it('leaves the list room at 400 % zoom', async () => {
  const page = await newPage({ viewport: { width: 320, height: 256 } });
  await resumeSession(page, professional, '/acme/#s/_/');
  await page.getByText('Update your name and language').waitFor();
  const [list, version] = await Promise.all(
    ['.module-list-container', '#moduleContainerFooter p'].map((place) => page.locator(place).boundingBox()),
  );
  expect(list!.height).toBeGreaterThan(150);
  expect(version!.y).toBeGreaterThanOrEqual(list!.y + list!.height);
});

it('leaves the first row its menu at 200 % zoom', async () => {
  const page = await signedInPage(professional, { viewport: { width: 640, height: 360 } });
  const { x, y, width, height } = (await row(page).first().getByRole('button', { name: 'Actions' }).boundingBox())!;
  await page.mouse.click(x + width / 2, y + height / 2);
  await row(page).first().getByRole('button', { name: 'Delete' }).waitFor();
});

it('in single mode on a phone, leads back from the sheet, tells of a lost connection, and ends at the home page', async () => {
  const page = await newPage(phones.Android);
  await resumeSession(page, professional, '/acme/?sm=1#m/am/c/');
  await addRecipient(page, guest);
  await typeInBody(page, 'Hello');
  await page.getByRole('button', { name: 'Control' }).click();
  await sheet(page).getByRole('button', { name: 'Back' }).click();

  await page.context().setOffline(true);
  await sendButton(page).click();
  await notice(page).getByText('Internet connection interruption').waitFor();
  await page.context().setOffline(false);
  await press(page, 'OK');
  await sendButton(page).click();
  await page.getByRole('heading', { name: /what's new/ }).waitFor();
});
