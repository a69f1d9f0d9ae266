/*
 * Drives the reading of mail through the browser: a recall between two signed-in people, password
 * prompts, work by keyboard, deletion and restoring. Before each test the service is reset, and
 * tests that deliver nothing themselves rely on the subjects the reset leaves. `signIn` yields a
 * page whose list has loaded; the small helpers then look up rows, the open message and notices
 * afresh at each use. Tests wait for visible results before counting anything, because `count()`
 * itself does not wait.
 */
import type { Page } from 'playwright-core';
import { beforeEach, expect, it } from 'vitest';
import { control, newPage, sizes, useBrowser } from './browser';

useBrowser();
beforeEach(() => control('reset'));

const petra = 'professional@acme.example';
const wanda = 'wanda@acme.example';

/**
 * Resolves only once the first tile is visible, so callers can use the list at once. An account
 * with an empty list would time out here.
 */
async function signIn(address: string, size = sizes.desktop): Promise<Page> {
  const { page } = await newPage(size);
  await page.goto('/acme/');
  await page.getByLabel('Email address').fill(address);
  await page.keyboard.press('Enter');
  await page.locator('input[type=password]:visible').first().fill('Quorvel-1');
  await page.keyboard.press('Enter');
  await page.locator('#moduleListRegion .tile').first().waitFor();
  return page;
}

/**
 * `hasText` matches any part of a tile's text, ignoring case. A subject contained in another would
 * match both, and a click would then fail.
 */
const row = (page: Page, subject: string) => page.locator('#moduleListRegion .tile', { hasText: subject });
const open = (page: Page, subject: string) => row(page, subject).getByRole('link').click();
const message = (page: Page) => page.getByRole('article');
const notice = (page: Page) => page.getByRole('alertdialog');

async function openFolder(page: Page, name: string): Promise<void> {
  await page.locator('#folder-list-container').getByRole('button').first().click();
  await page.getByRole('link', { name }).click();
}

it('brings a message from one to the other, who sees that it is read, and takes it back', async () => {
  await control('messages', {
    from: wanda,
    to: [petra],
    subject: 'Nineteen clocks',
    body: '<p>I mean <b>all</b> of them</p>',
  });
  const [sender, reader] = [await signIn(wanda), await signIn(petra)];
  await openFolder(sender, 'Sent');
  // Proves the message is unread before the reader opens it; without this, the later "1 of 1"
  // would say nothing.
  await row(sender, 'Nineteen clocks').getByText('0 of 1').waitFor();

  await open(reader, 'Nineteen clocks');
  await message(reader).getByText('all of them').waitFor();
  expect(await message(reader).getByRole('heading').innerText()).toBe('Nineteen clocks');
  await expect.poll(() => row(reader, 'Nineteen clocks').locator('.isread').count()).toBe(1);

  // The sender's list is reloaded by hand, so this test does not depend on live updates.
  await sender.getByRole('button', { name: 'Refresh' }).click();
  await row(sender, 'Nineteen clocks').getByText('1 of 1').waitFor();

  await open(sender, 'Nineteen clocks');
  await message(sender).getByRole('button', { name: 'Recall' }).click();
  await sender.getByLabel('Reason').fill('It was twenty');
  await sender.getByRole('button', { name: 'Recall just this message' }).click();
  // The recall must be complete before the reader opens the message again, or the old text could
  // still be fetched.
  await message(sender).getByText('Secure message recalled').waitFor();
  await open(reader, 'Nineteen clocks');
  await message(reader).getByText('It was twenty').waitFor();
  expect(await message(reader).getByText('all of them').count()).toBe(0);
});

it.each(Object.entries(sizes))(
  'shows the head of a message with the click, and moves nothing after it, on a %s',
  async (_, size) => {
    const page = await signIn(petra, size);
    // Set after sign-in, so that loading the list uses up none of the five times. With the answer
    // held back, the head has to come from what the page already knows.
    await control('rules', { path: '/svc/acme/api/v1/messages/*', delay: 500, times: 5 });
    // Click and measurement share one call inside the page, so no round trip lets extra frames
    // pass between them.
    const { top, subject } = await row(page, 'Salary for next year')
      .getByRole('link')
      .evaluate(async (link: HTMLElement) => {
        link.click();
        await new Promise(requestAnimationFrame);
        const heading = document.querySelector<HTMLElement>('.msg-header h2');
        return { subject: heading?.textContent, top: heading?.getBoundingClientRect().top };
      });
    expect(subject).toBe('Salary for next year');
    await message(page).getByLabel('FYEO PIN').waitFor();
    // Both values are measured from the top of the viewport, and `toBe` is exact, so even a shift
    // of part of a pixel fails.
    expect((await message(page).locator('h2').boundingBox())?.y).toBe(top);
  },
);

it.each([
  ['Salary for next year', 'FYEO PIN', '2468', 'you did not ask'],
  ['A family that can’t pay', 'Password', 'Quorvel-1', 'one of our families'],
])('opens “%s” with the right password only', async (subject, label, password, text) => {
  const page = await signIn(petra);
  await open(page, subject);
  const field = message(page).getByLabel(label);
  await message(page).getByRole('button', { name: 'View message' }).click();
  await notice(page).getByText('required').waitFor();
  await page.keyboard.press('Enter');
  await notice(page).waitFor({ state: 'detached' });

  await field.fill('wrong');
  await page.keyboard.press('Enter');
  await notice(page).getByText('Incorrect Password').waitFor();
  await page.keyboard.press('Enter');
  await notice(page).waitFor({ state: 'detached' });

  // whoever was wrong types at once
  await page.keyboard.type(password);
  // The password went to whatever had the focus. Closing the notice must therefore return to the
  // field with the old text selected or gone, or "wrong2468" would be submitted.
  await page.keyboard.press('Enter');
  await message(page).getByText(text).waitFor();
  expect(await field.count()).toBe(0);
});

it('lets the keyboard alone open, unlock and delete a message, and go on with the next', async () => {
  const page = await signIn(petra);
  await row(page, 'The boiler').getByRole('link').press('Tab');
  // Checks before each Tab, so it stops on the link itself. If the link is never reached, only the
  // test's timeout ends the loop.
  while (
    !(await row(page, 'Salary for next year')
      .getByRole('link')
      .evaluate((one) => one.matches(':focus')))
  )
    await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect
    .poll(() =>
      message(page)
        .getByLabel('FYEO PIN')
        .evaluate((one) => one.matches(':focus')),
    )
    .toBe(true);
  await page.keyboard.type('2468');
  await page.keyboard.press('Enter');
  await message(page).getByText('you did not ask').waitFor();

  await message(page).getByRole('button', { name: 'More' }).press('Enter');
  await message(page).getByRole('button', { name: 'Delete' }).press('Enter');
  await row(page, 'Salary for next year').waitFor({ state: 'detached' });
  // Nothing is focused by hand here: two Tabs from where the deletion left the focus must reach
  // the next message.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await message(page).getByRole('heading', { name: 'Figures for the quarter' }).waitFor();
});

it('deletes a message from its page, and takes it back out of the trash', async () => {
  const page = await signIn(petra);
  await open(page, 'The coffee machine');
  await message(page).getByText('Adele').first().waitFor();
  await message(page).getByRole('button', { name: 'More' }).click();
  await message(page).getByRole('button', { name: 'Delete' }).click();
  await row(page, 'The coffee machine').waitFor({ state: 'detached' });
  expect(await message(page).count()).toBe(0);

  await openFolder(page, 'Trash');
  // the box stands where the icon was once the pointer comes
  await row(page, 'The coffee machine').hover();
  await row(page, 'The coffee machine').getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Restore' }).click();
  // Both folders show the same subject, so the row must be gone from here before a match in the
  // inbox can count.
  await row(page, 'The coffee machine').waitFor({ state: 'detached' });
  await openFolder(page, 'Verified Inbox');
  await row(page, 'The coffee machine').waitFor();
});
