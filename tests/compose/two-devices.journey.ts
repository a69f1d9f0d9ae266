// One user, whose drafts are open on two devices.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { api, control, guest, hold, professional, row, sessionToken, signedInPage, sizes } from '../support/journey.ts';
import { addFiles, tile } from '../upload/steps.ts';
import { draftRoute, lastSent } from './sentMessages.ts';
import {
  addRecipient,
  body,
  goTo,
  hidePage,
  keepsWork,
  notice,
  objectsToUnload,
  openCompose,
  press,
  recipients,
  sendButton,
  showPage,
  subject,
  typeInBody,
  waitUntilClosed,
} from './steps.ts';

const wanda = 'wanda@acme.example';
const laptopAndPhone = () => Promise.all([signedInPage(), signedInPage(professional, sizes.phone)]);
const stored = async (route: string) => api(`GET /messages/${route.split('/')[3]}`, undefined, await sessionToken());
const inFolder = async (folder: string) =>
  JSON.stringify(await api(`GET /messages/search?filter={types:[${folder}]}`, undefined, await sessionToken()));

/** A reopened draft is saved without a question. */
async function leave(page: Page): Promise<void> {
  await goTo(page, 'm/d/');
  await waitUntilClosed(page);
}

it('keeps what each device has changed, and sends only what the user has seen', async () => {
  const [laptop, phone] = await laptopAndPhone();
  const route = await draftRoute();
  for (const page of [laptop, phone]) await openCompose(page, route);
  await typeInBody(phone, 'Dear Gustav, ');
  await addRecipient(phone, wanda);
  await leave(phone);
  await expect.poll(async () => (await stored(route)).body).toContain('Gustav');

  await subject(laptop).fill('Bells');
  await leave(laptop);
  await expect
    .poll(() => stored(route))
    .toMatchObject({
      subject: 'Bells',
      to: [{ email: guest }, { email: wanda }],
      body: expect.stringContaining('Dear Gustav'),
    });

  await openCompose(laptop, route);
  await openCompose(phone, route);
  await typeInBody(phone, 'Today: ');
  await leave(phone);
  await expect.poll(async () => (await stored(route)).body).toContain('Today');
  await sendButton(laptop).click();
  await notice(laptop).getByText('Please check the message').waitFor();
  await press(laptop, 'OK');
  expect(await body(laptop).innerText()).toContain('Today');
  await sendButton(laptop).click();
  await waitUntilClosed(laptop);
  expect(await lastSent(guest)).toMatchObject({ subject: 'Bells', body: expect.stringContaining('Today') });
});

it('shows what another device has added when the page is looked at again, and types on at the cursor', async () => {
  const [laptop, phone] = await laptopAndPhone();
  const route = await draftRoute();
  for (const page of [laptop, phone]) await openCompose(page, route);
  await body(laptop).click();
  await laptop.keyboard.press('End');
  await body(phone).click();
  await phone.keyboard.press('End');
  await phone.keyboard.type(' and goodbye');
  await leave(phone);
  await expect.poll(async () => (await stored(route)).body).toContain('goodbye');

  await laptop.evaluate(`dispatchEvent(new Event('focus'))`);
  await body(laptop).getByText('goodbye').waitFor();
  await laptop.keyboard.type(' there');
  await sendButton(laptop).click();
  await waitUntilClosed(laptop);
  expect((await lastSent(guest)).body).toBe('<p>Hello there and goodbye</p>');
});

it('merges what two people write in one letter at the same time, sentence by sentence', async () => {
  const pages = await Promise.all([signedInPage(), signedInPage()]);
  const route = await draftRoute();
  for (const page of pages) await openCompose(page, route);
  const [boss, assistant] = pages as [Page, Page];
  await body(boss).click();
  await boss.keyboard.press('End');
  await typeInBody(assistant, '');
  await assistant.keyboard.press('Control+End');
  await assistant.keyboard.press('Enter');
  for (let turn = 1; turn <= 5; turn++) {
    await Promise.all([boss.keyboard.type(` Boss ${turn}.`), assistant.keyboard.type(` Assistant ${turn}.`)]);
    // a hidden page saves what was changed, unless a look has just done so
    await Promise.all(pages.map(hidePage));
    for (const page of pages) await expect.poll(() => objectsToUnload(page)).toBe(false);
    await Promise.all(pages.map(showPage));
  }
  const turns = [1, 2, 3, 4, 5];
  const letter = [
    `Hello${turns.map((turn) => ` Boss ${turn}.`).join('')}`,
    turns.map((turn) => `Assistant ${turn}.`).join(' '),
  ];
  const lines = async (page: Page) => {
    // as the next automatic save does
    await hidePage(page);
    await showPage(page);
    return (await body(page).innerText()).split(/\n+/).map((line) => line.trim());
  };
  await expect.poll(() => Promise.all(pages.map(lines))).toEqual([letter, letter]);
  for (const page of pages) expect(await notice(page).count()).toBe(0);
});

it('takes no key from two people who write one paragraph, and tells them that it has the words of both', async () => {
  const [boss, assistant] = await Promise.all([signedInPage(), signedInPage()]);
  const route = await draftRoute();
  for (const page of [boss, assistant]) {
    await openCompose(page, route);
    await body(page).click();
    await page.keyboard.press('End');
  }
  await assistant.keyboard.type(' Assistant.');
  await hidePage(assistant);
  await expect.poll(async () => (await stored(route)).body).toContain('Assistant');
  await boss.keyboard.type(' Boss');
  await hidePage(boss);
  await boss.getByRole('status').getByText('Please check the message').waitFor();
  await showPage(boss);
  await boss.keyboard.type(' and more.');
  await hidePage(boss);
  await expect.poll(async () => (await stored(route)).body).toBe('<p>Hello Boss and more. Assistant.</p>');
});

it('opens a message as a phone has left it that was begun at a desk whose tab was closed at once', async () => {
  const [desk, phone] = await laptopAndPhone();
  await openCompose(desk);
  await subject(desk).fill('Nineteen clocks');
  await typeInBody(desk, 'Dear Gustav');
  // the answer comes too late for the page
  await desk.route('**/save', (route) => void route.fetch());
  await hidePage(desk);
  await expect.poll(() => inFolder('Draft')).toContain('Nineteen clocks');
  await expect.poll(() => keepsWork(desk)).toBe(true);
  await desk.close();

  await goTo(phone, 'm/d/');
  await row(phone, 'Nineteen clocks').click();
  await body(phone).click();
  await phone.keyboard.press('End');
  await phone.keyboard.type(', see you at five.');
  await Promise.all([phone.waitForResponse('**/save'), leave(phone)]);
  const next = await desk.context().newPage();
  await next.goto('/acme/#m/d/');
  await row(next, 'Nineteen clocks').click();
  await expect.poll(() => keepsWork(next)).toBe(false);
  await expect.poll(() => body(next).innerText()).toMatch(/^Dear Gustav, see you at five\.\s*$/);
});

it('answers a message whose subject has an apostrophe, without a notice and at the first press of Send', async () => {
  const { messageGuid } = await control('POST /messages', {
    from: guest,
    to: [professional],
    subject: `L'offre "spéciale"`,
    body: '<p>Voilà.</p>',
  });
  const page = await signedInPage();
  await openCompose(page, `m/am/r/${messageGuid.replaceAll('-', '')}/`);
  for (const words of ['Merci', ' beaucoup', ' pour tout']) {
    await typeInBody(page, words);
    await hidePage(page);
    await expect.poll(() => inFolder('Draft')).toContain("RE: L'offre");
    await showPage(page);
  }
  await sendButton(page).click();
  await waitUntilClosed(page);
  expect((await lastSent(guest)).body.match(/Merci|beaucoup|pour tout/g)).toEqual(['Merci', 'beaucoup', 'pour tout']);
});

it('saves and sends a draft that was opened again before its save was answered', async () => {
  const page = await signedInPage();
  const route = await draftRoute();
  await openCompose(page, route);
  await typeInBody(page, 'Dear Gustav, ');
  const answer = await hold(page, '**/save');
  await leave(page);
  await openCompose(page, route);
  answer();
  const isRead = await page.route('**/messages/*?messageGuid=*', (request) => request.abort(), { times: 1 });
  await typeInBody(page, 'Good day. ');
  await isRead;
  await hidePage(page);
  await showPage(page);
  await sendButton(page).click();
  await waitUntilClosed(page);
  expect((await lastSent(guest)).body.match(/Gustav|Good day|Hello/g)?.sort()).toEqual(['Good day', 'Gustav', 'Hello']);
});

it('sends the file that another device is still adding, beside one of the same name', async () => {
  const [laptop, tablet] = await Promise.all([signedInPage(), signedInPage()]);
  const route = await draftRoute();
  const add = async (page: Page, text: string) => {
    await openCompose(page, route);
    await addFiles(page, [{ name: 'image.jpg', mimeType: 'image/jpeg', buffer: Buffer.from(text) }]);
  };
  await add(laptop, 'The tower');
  await tile(laptop, 'image').and(laptop.locator('[data-status=completed]')).waitFor();
  const upload = await hold(tablet, '**/upload/chunk/**');
  await add(tablet, 'The church');
  await expect.poll(async () => (await stored(route)).attachments).toHaveLength(2);

  await sendButton(laptop).click();
  await press(laptop, 'OK');
  expect(await tile(laptop, 'image').count()).toBe(2);
  await sendButton(laptop).click();
  await waitUntilClosed(laptop);
  upload();
  const isComplete = { fileName: 'image.jpg', status: 'Completed' };
  await expect.poll(async () => (await lastSent(guest)).attachments).toMatchObject([isComplete, isComplete]);
});

it('leaves the words on the screen that a message sent elsewhere lacks', async () => {
  const [laptop, phone] = await laptopAndPhone();
  const route = await draftRoute();
  for (const page of [laptop, phone]) await openCompose(page, route);
  await typeInBody(laptop, 'Or Monday.');
  await sendButton(phone).click();
  await waitUntilClosed(phone);
  await sendButton(laptop).click();
  await notice(laptop).getByText('Your latest changes are not in it').waitFor();
  await press(laptop, 'OK');
  expect(await body(laptop).innerText()).toContain('Or Monday.');
  expect((await lastSent(guest)).body).not.toContain('Monday');
});

it('puts words that a closed page could not save into a new draft if the message was sent elsewhere', async () => {
  const [laptop, phone] = await laptopAndPhone();
  const route = await draftRoute();
  for (const page of [laptop, phone]) await openCompose(page, route);
  await phone.context().setOffline(true);
  await typeInBody(phone, 'Or Monday.');
  await hidePage(phone);
  await expect.poll(() => keepsWork(phone)).toBe(true);
  await phone.close();
  await sendButton(laptop).click();
  await waitUntilClosed(laptop);
  await phone.context().setOffline(false);
  const next = await phone.context().newPage();
  await next.goto('/acme/');
  await notice(next).getByText('What you had written here is in a new draft').waitFor();
  await press(next, 'OK');
  await goTo(next, 'm/d/');
  await row(next, 'Clocks').click();
  await expect.poll(() => body(next).innerText()).toContain('Or Monday.');
});

it('puts a new message into the trash with all its words, and takes it out when it is written on', async () => {
  const page = await signedInPage();
  await openCompose(page);
  await subject(page).fill('Nineteen clocks');
  await typeInBody(page, 'Tick');
  const guid: string = await page.evaluate(`new Promise((resolve) => App.vent.pub('get:compose:guid', resolve))`);
  const route = `m/d/c/${guid.replaceAll('-', '')}/`;
  await press(page, 'Discard');
  await waitUntilClosed(page);
  await expect.poll(() => inFolder('Trash')).toContain('Nineteen clocks');
  expect((await stored(route)).body).toContain('Tick');

  await openCompose(page, route);
  await typeInBody(page, 'Tock');
  await leave(page);
  await row(page, 'Nineteen clocks').waitFor();
  expect([await inFolder('Trash'), await inFolder('Draft')]).toEqual([
    expect.not.stringContaining('Nineteen clocks'),
    expect.stringContaining('Nineteen clocks'),
  ]);
});

it('goes on with the same reply after a reload that asks no question, with every word', async () => {
  const { messageGuid } = await control('POST /messages', { from: guest, to: [professional], subject: 'Clocks' });
  const page = await signedInPage(professional, sizes.phone);
  // as on an iPhone, which drops the requests of a page that ends, too
  await page.addInitScript(`addEventListener('beforeunload', (event) => event.stopImmediatePropagation(), true)`);
  await page.reload();
  await row(page).first().waitFor();
  await openCompose(page, `m/am/r/${messageGuid.replaceAll('-', '')}/`);
  await expect.poll(() => inFolder('Draft')).toContain('RE: Clocks');
  await page.route('**/save', (route) => route.abort());
  await body(page).click();
  await page.keyboard.insertText('The tall ones.');
  const keeps = `dispatchEvent(new Event('pagehide')); Object.keys(localStorage).some((key) => key.includes('kept:'))`;
  await expect.poll(() => page.evaluate(keeps)).toBe(true);
  await press(page, 'Control');
  await page.waitForURL(/\/tl\/$/);
  await page.reload();
  await page.unroute('**/save');
  await expect.poll(() => body(page).innerText()).toContain('The tall ones.');
  expect(await recipients(page)).toEqual([guest]);
  expect((await inFolder('Draft')).match(/RE: Clocks/g)).toHaveLength(1);
});

it('leaves the words of a hidden page to that page when another tab opens', async () => {
  const page = await signedInPage();
  await openCompose(page, await draftRoute());
  const unreachable = '**/api/v1/messages/**';
  await page.route(unreachable, (route) => route.abort());
  await typeInBody(page, ', Gustav');
  await hidePage(page);
  await expect.poll(() => keepsWork(page)).toBe(true);
  const other = await page.context().newPage();
  await other.goto('/acme/');
  await row(other).first().waitFor();
  await openCompose(other, await draftRoute({ subject: 'Bells' }));

  await page.unroute(unreachable);
  await showPage(page);
  await page.keyboard.type(' and Wanda');
  await sendButton(page).click();
  await waitUntilClosed(page);
  expect((await lastSent(guest)).body).toBe('<p>Hello, Gustav and Wanda</p>');
});

it('keeps what was typed without a connection when the page is hidden, until it is saved', async () => {
  const page = await signedInPage(professional, sizes.phone);
  await openCompose(page);
  await page.context().setOffline(true);
  await typeInBody(page, 'The tall ones.');
  expect(await keepsWork(page)).toBe(false);
  await hidePage(page);
  await expect.poll(() => keepsWork(page)).toBe(true);
  await page.context().setOffline(false);
  // the first request may still fail
  await expect.poll(() => hidePage(page).then(() => keepsWork(page))).toBe(false);
});
