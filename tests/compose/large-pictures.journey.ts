// Letters whose pictures have no room in the browser's storage.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { control, newPage, professional, row, signInOnce } from '../support/journey.ts';
import { draftRoute, lastSent } from './sentMessages.ts';
import {
  body,
  hidePage,
  keepsWork,
  largePicture,
  notice,
  openCompose,
  press,
  sendButton,
  typeInBody,
  waitUntilClosed,
} from './steps.ts';

it.each<[string, (page: Page) => Promise<unknown>]>([
  [
    'the page',
    async (page) => {
      await hidePage(page);
      await expect.poll(() => keepsWork(page)).toBe(true);
      await page.reload();
    },
  ],
  [
    'the session',
    async (page) => {
      await control('DELETE /sessions');
      await page.evaluate(`App.vent.pub('refresh:module:list')`);
      await notice(page).getByText('Your session has expired').waitFor();
      await press(page, 'Secure Login');
    },
  ],
])('goes on with the last words and the pictures of a letter after the end of %s', async (_, end) => {
  const picture = largePicture();
  const page = await newPage();
  await page.goto('/acme/');
  await signInOnce(page, professional);
  await row(page).first().waitFor();
  await openCompose(page, await draftRoute({ body: `<p>Hello</p><p><img src="${picture}"></p>` }));
  await page.route('**/save', (route) => route.abort());
  await typeInBody(page, 'Nineteen clocks. ');
  await end(page);
  await page.unroute('**/save');
  await signInOnce(page, professional);
  await body(page).getByText('Nineteen clocks').waitFor();
  const width = () =>
    body(page)
      .locator('img')
      .evaluate((image: HTMLImageElement) => image.naturalWidth);
  await expect.poll(width).toBe(30);
  await sendButton(page).click();
  await waitUntilClosed(page);
  const sent = await lastSent();
  expect(sent.body.split(picture).map((part: string) => part.replace(/<[^>]*>?|&nbsp;/g, ''))).toEqual([
    'Hello',
    expect.stringContaining('Nineteen clocks.'),
  ]);
});
