/*
 * Drives the compose page and checks what becomes of files on a draft: uploading, turning a file
 * into a document with a deadline, deleting, and forwarding a chosen part of them. The tests
 * prepare the service through `control` or `api`, act on the page, and compare the outcome with
 * what the service holds, read by `storedFiles` or `lastSent`. Routes on the page hold back or
 * refuse single requests, so they have to be in place before the step that makes the request.
 */
import type { Page, Route } from 'playwright-core';
import { expect, it } from 'vitest';
import { draftRoute, lastSent } from '../compose/sentMessages.ts';
import {
  addRecipient,
  goTo,
  notice,
  openCompose,
  screen,
  sendButton,
  typeInBody,
  waitUntilClosed,
} from '../compose/steps.ts';
import { api, control, guest, partTaps, professional, sessionToken, signedInPage } from '../support/journey.ts';
import { activate, everyWay, signedInBy } from '../support/ways.ts';
import { sheet } from '../trackleaf/steps.ts';
import { addFiles, tile } from '../upload/steps.ts';

/**
 * With 2000 bytes and a chunk size of 1000 the upload takes two chunks, so it stands at 50% after
 * the first.
 */
const lease = { name: 'Lease.pdf', mimeType: 'application/pdf', buffer: Buffer.alloc(2000, '%PDF') };

/** By the option's class, which is the same in every language. */
async function choose(page: Page, name: string, option: 'move' | 'deadline' | 'delete'): Promise<void> {
  await activate(tile(page, name).locator('.slide-options'));
  await activate(tile(page, name).locator(`.tile-slide-in-menu .${option}`));
}

/**
 * Takes the guids from the draft as the signed-in user, then fetches the record of each file
 * through `control`. A draft without attachments gives an empty list, which the tests expect after
 * a deletion.
 */
async function storedFiles(messageGuid: string) {
  const { attachments } = await api(`GET /messages/${messageGuid}`, undefined, await sessionToken());
  return Promise.all((attachments ?? []).map(({ guid }: { guid: string }) => control(`GET /files/${guid}`)));
}

it.each([
  ['en', 'mouse', 'Set Deadline', 'Remove Deadline'],
  ['en', 'keyboard', 'Set Deadline', 'Remove Deadline'],
  ['de', 'touch', 'Frist festlegen', 'Frist entfernen'],
  ['de', 'mouse', 'Frist festlegen', 'Frist entfernen'],
] as const)(
  'makes an upload a document with a deadline, and deletes it, in "%s" by %s',
  async (language, way, set, remove) => {
    await api('PUT /user/settings', { language }, await sessionToken());
    await control('POST /uploads', { chunkSize: 1000 });
    const page = await signedInBy(way);
    const created = page.waitForResponse('**/api/v1/messages');
    await goTo(page, 'm/am/c/');
    const { messageGuid } = await (await created).json();
    // Each matcher called on this starts a new poll, so `stored` can be used again after later
    // steps.
    const stored = expect.poll(() => storedFiles(messageGuid));

    // Catches the second chunk and leaves it unanswered, which holds the tile at 50% until the
    // route is continued below.
    const lastChunk = new Promise<Route>((resolve) => page.route('**/upload/chunk/*/2', resolve));
    const chooser = page.waitForEvent('filechooser');
    await activate(screen(page).locator('.toolbar .icon-attachment:visible'));
    if (way === 'touch') await activate(page.getByRole('dialog').locator('.btn-white'));
    await (await chooser).setFiles(lease);
    await tile(page, 'Lease').getByText('50%').waitFor();
    await (await lastChunk).continue();
    await tile(page, 'Lease').and(page.locator('[data-status=completed]')).waitFor();

    await choose(page, 'Lease', 'move');
    await sheet(page).locator('.DOZ-tl-module-compose-esignature .attachment').waitFor({ state: 'attached' });
    // `toMatchObject` also compares the length of arrays, so this fails if the move leaves a
    // second file behind.
    await stored.toMatchObject([{ type: 'ESignature' }]);

    await choose(page, 'Lease', 'deadline');
    await page.locator('#composeDatetimepicker').fill('2099-01-02T12:30');
    await activate(page.getByRole('dialog').getByRole('button', { name: set }));
    await tile(page, 'Lease').getByText('2099').waitFor();
    // The prefix leaves room for time zones: 12:30 on 2 January can be 1 or 3 January elsewhere,
    // and `2099-01-0` matches these days too.
    await stored.toMatchObject([{ deadline: expect.stringContaining('2099-01-0') }]);

    await choose(page, 'Lease', 'deadline');
    await activate(page.getByRole('dialog').getByRole('button', { name: remove }));
    await tile(page, 'Lease').getByText('2099').waitFor({ state: 'detached' });
    expect((await storedFiles(messageGuid))[0].deadline).toBeFalsy();

    await choose(page, 'Lease', 'delete');
    await tile(page, 'Lease').waitFor({ state: 'detached' });
    await stored.toEqual([]);
  },
);

it.each(everyWay)('forwards what the ticks say, also after "select all" and a refused unlink, by %s', async (way) => {
  const files = ['Offer.pdf', 'Prices.pdf', 'Terms.pdf'];
  const { messageGuid } = await control('POST /messages', { from: guest, to: [professional], files });
  const page = await signedInBy(way);
  let links = 0;
  // Counts the answers to `/link` and `/unlink` alike, refused ones included; `\b` leaves out
  // longer words such as `/links`.
  page.on('response', (response) => /\/(un)?link\b/.test(response.url()) && links++);
  const afterLinks = (count: number) => expect.poll(() => links).toBe(count);
  const ticked = expect.poll(() => screen(page).locator('.attachment:has(:checked) .name').allInnerTexts());
  const tick = (name: string) =>
    activate((way === 'touch' ? screen(page) : sheet(page)).getByRole('checkbox', { name }));
  await openCompose(page, `m/am/f/${messageGuid}/`);
  await afterLinks(3);

  await activate(screen(page).getByRole('checkbox', { name: 'Select all' }));
  // The three files start out ticked, so "Select all" clears them: three unlinks take the count
  // from 3 to 6, and the two ticks below take it to 8.
  await afterLinks(6);
  await ticked.toEqual([]);
  await tick('Offer.pdf');
  await tick('Terms.pdf');
  await afterLinks(8);

  const refusal = { status: 400, json: { responseStatus: { errorCode: '800', message: 'Not now.' } } };
  await page.route('**/unlink*', (route) => route.fulfill(refusal), { times: 1 });
  await partTaps(page);
  await tick('Terms.pdf');
  await activate(notice(page).getByRole('button', { name: 'OK' }));
  // The second tick on 'Terms.pdf' asked to unlink it. As that was refused, its tick has to come
  // back.
  await ticked.toEqual(['Offer.pdf', 'Terms.pdf']);

  await addRecipient(page, guest);
  await typeInBody(page, 'Hello');
  await activate(sendButton(page));
  await waitUntilClosed(page);
  const { attachments } = await lastSent(guest);
  expect(attachments.map(({ fileName }: { fileName: string }) => fileName).sort()).toEqual(['Offer.pdf', 'Terms.pdf']);
});

it('shows a running upload again when its draft is reopened, and deletes it from there', async () => {
  await control('POST /uploads', { chunkSize: 1000 });
  const route = await draftRoute();
  const page = await signedInPage();
  // The handler neither continues nor aborts, so the second chunk stays pending while the draft is
  // left and opened again.
  await page.route('**/upload/chunk/*/2', () => {});
  await openCompose(page, route);
  await addFiles(page, [lease]);
  await tile(page, 'Lease').getByText('50%').waitFor();
  await goTo(page, 'f/a/');
  await waitUntilClosed(page);
  await openCompose(page, route);
  await tile(page, 'Lease').getByText('50%').waitFor();
  await choose(page, 'Lease', 'delete');
  await tile(page, 'Lease').waitFor({ state: 'detached' });
  // In a route such as `m/d/c/<guid>/`, splitting at the slashes puts the guid at index 3.
  expect(await storedFiles(route.split('/')[3]!)).toEqual([]);
});
