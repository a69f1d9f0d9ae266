/*
 * Keeps a page open as one person while things change at the service, often through someone else,
 * and checks that lists, counts, badges, notices, messages and sheets follow without a reload. The
 * usual order is to deliver, open the page, wait until the channel has subscribed the guid, and
 * only then act. Without that wait, the change could arrive with the first load or refresh, and
 * the test would pass without an event. Later tests check the set of subscriptions itself and the
 * handling of malformed events.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import {
  api,
  control,
  guest,
  moduleLink,
  newPage,
  openFolder,
  origin,
  professional,
  resumeSession,
  row,
  sessionToken,
  signedInPage,
  signOut,
} from '../support/journey.ts';
import {
  actAs,
  bare,
  deliver,
  patiently,
  recordDesktopNotices,
  sessionsOf,
  subscribedGuids,
  unreadCount,
  unreadCountAtService,
  waitForChannel,
  waitForSubscription,
} from './channel.ts';

/**
 * A plain name is an ordinary file; the entry with a type is the one that needs approval, and so
 * gets its own notice below.
 */
const files = ['Offer.pdf', { name: 'Contract.pdf', type: 'ESignature' }];

interface Row {
  guid: string;
  status: string;
  attachments: Row[];
}

/**
 * Recalled rows are left out because the page is not expected to subscribe them.
 */
const activeRows = ({ results }: { results: Row[] }) => results.filter(({ status }) => status !== 'Recalled');
/**
 * Gives the same form as `subscribedGuids`, bare and sorted, but without repeats: "a-b" and "ab"
 * become one "ab". As `subscribedGuids` keeps repeats, a guid subscribed twice fails the
 * comparison.
 */
const guidsOf = (rows: Row[]) => [...new Set(rows.map(({ guid }) => bare(guid)))].sort();

const sheetOf = (page: Page) => page.getByRole('region', { name: 'Message Details' });

it('shows a new message with its count, badges and a desktop notice that opens it', async () => {
  const page = await newPage();
  const notices = await recordDesktopNotices(page);
  await resumeSession(page, guest);
  await waitForChannel(guest);
  // Read after the channel is up and before the delivery, so the new message alone accounts for
  // the one added below.
  const countBefore = await unreadCountAtService(guest);

  await deliver('Nineteen clocks', { files });
  await row(page, 'Nineteen clocks').waitFor();
  await expect.poll(() => unreadCount(page)).toBe(countBefore + 1);
  for (const name of ['Files', 'Documents for Approval']) await moduleLink(page, name).locator('.badge').waitFor();
  // The order matters: the approval comes first and the message last, so `clickLast` opens the
  // message. Offer.pdf gets no notice of its own.
  await expect
    .poll(notices.texts)
    .toEqual(['> APPROVAL REQUIRED\nContract.pdf\nPetra Probe', '> NEW\nNineteen clocks\nPetra Probe']);
  await notices.clickLast();
  await page.locator('#contentRegion article').getByText('All of them tick').waitFor();
});

it('shows the sender that a message was read and the reader that it was recalled, and disturbs neither', async () => {
  const { messageGuid } = await deliver('Nineteen clocks', { files });
  const [petra, gustav] = await Promise.all([signedInPage(professional), signedInPage(guest)]);
  await openFolder(petra, 'Sent');
  await row(petra, 'Nineteen clocks').getByText('0 of 1').waitFor();
  await waitForSubscription(professional, messageGuid);

  await row(petra, 'Nineteen clocks').getByRole('link').click();
  await petra.locator('#contentRegion article').getByRole('button', { name: 'Recall' }).click();
  // Left half typed on purpose; the rest follows after the list has changed.
  await petra.getByLabel('Reason').fill('It was ');
  // `nth` counts from zero, so this is the sixteenth row. Its place on the screen shows whether an
  // update higher up moves the list.
  const position = async () => (await row(petra).nth(15).boundingBox())?.y;
  await row(petra).nth(15).scrollIntoViewIfNeeded();
  const positionBefore = await position();

  await row(gustav, 'Nineteen clocks').getByRole('link').click();
  await gustav.locator('#contentRegion article').getByText('All of them tick').waitFor();
  await row(petra, 'Nineteen clocks').getByText('1 of 1').waitFor({ state: 'attached' });
  expect(await position()).toBe(positionBefore);

  // Typed without focusing the field again. The reader sees "It was twenty" only if the update
  // left both the focus and the first half alone.
  await petra.keyboard.type('twenty');
  await petra.getByRole('button', { name: 'Recall just this message' }).click();
  await gustav.locator('#contentRegion article').getByText('It was twenty').waitFor();
  expect(await gustav.locator('#contentRegion article').getByText('All of them tick').count()).toBe(0);
});

it('shows the sender that a file was downloaded', async () => {
  const { attachmentGuids } = await deliver('Nineteen clocks', { files: ['Clocks.txt'] });
  const page = await newPage();
  await resumeSession(page, professional, '/acme/#f/a/');
  await row(page, 'Clocks.txt').getByText('0 of 1').waitFor();
  await waitForSubscription(professional, attachmentGuids[0]!);

  const download = `${origin()}/svc/acme/api/v1/attachments/${attachmentGuids[0]}`;
  // Downloads with the guest's token and outside any browser, so the sender's page can learn of it
  // only from the service.
  await fetch(download, { headers: { 'X-vp-session-token': await sessionToken(guest) } });
  await row(page, 'Clocks.txt').getByText('1 of 1').waitFor();
});

it('shows in the sender’s list of documents that one was signed, and lists one that arrives', async () => {
  const document = (name: string) => [{ name, type: 'ESignature' }];
  // Two recipients make the count start at "0 of 2", so that one signature shows as "1 of 2".
  const sent = await deliver('Clocks', { to: [guest, 'wanda@acme.example'], files: document('Clocks.pdf') });
  const guid = sent.attachmentGuids[0]!;
  const page = await newPage();
  await resumeSession(page, professional, '/acme/#d/a/');
  await row(page, 'Clocks').getByText('0 of 2').waitFor();
  await waitForSubscription(professional, guid);

  await actAs(guest, `POST /attachments/${guid}/signature`, { answer: 'Gustav Gastmann' });
  await row(page, 'Clocks').getByText('1 of 2').waitFor();
  await deliver('Watches', { from: guest, to: [professional], files: document('Watches.pdf') });
  await row(page, 'Watches').waitFor();
});

it('closes the text of a recalled message that the list does not hold', async () => {
  const { messageGuid } = await deliver('Nineteen clocks', { from: guest, to: [professional] });
  // Newer messages push it off the cached page of the inbox.
  for (let count = 0; count < 25; count++) await deliver('One more clock', { from: guest, to: [professional] });
  const page = await newPage();
  await resumeSession(page, professional, `/acme/#m/s/v/${bare(messageGuid)}/`);
  await page.locator('#contentRegion article').getByText('All of them tick').waitFor();
  // The list does not hold this message, so the subscription has to come from the open text.
  await waitForSubscription(professional, messageGuid);

  await actAs(guest, `POST /messages/${messageGuid}/recall`, { recallReason: 'It was twenty' });
  await page.locator('#contentRegion article').getByText('It was twenty').waitFor();
});

it('updates the sender’s open sheet', async () => {
  const { messageGuid } = await deliver('Nineteen clocks');
  const page = await newPage();
  await resumeSession(page, professional, `/acme/#m/s/v/${bare(messageGuid)}/tl/`);
  await sheetOf(page).getByRole('heading').getByRole('button', { name: 'Audit' }).click();
  await sheetOf(page).getByRole('button', { name: 'Message retrieved: 0 of 1' }).waitFor();
  await waitForSubscription(professional, messageGuid);

  // Fetching the message as the guest is what counts as retrieving it, and takes the sheet from 0
  // to 1.
  await actAs(guest, `GET /messages/${messageGuid}`);
  await sheetOf(page).getByRole('button', { name: 'Message retrieved: 1 of 1' }).waitFor();
});

it('keeps the list and an open sheet current after the computer’s clock was put back', async () => {
  // The viewer is a recipient too. Opening the message in the page makes it "1 of 2", and the
  // guest's request below makes it "2 of 2".
  const { messageGuid } = await deliver('Nineteen clocks', { to: [guest, professional], from: 'wanda@acme.example' });
  const page = await newPage();
  await page.clock.install();
  await resumeSession(page, professional, `/acme/#m/am/v/${bare(messageGuid)}/tl/`);
  await sheetOf(page).getByRole('heading').getByRole('button', { name: 'Audit' }).click();
  await sheetOf(page).getByRole('button', { name: 'Message retrieved: 1 of 2' }).waitFor();
  await waitForSubscription(professional, messageGuid);
  // 7,200,000 milliseconds are two hours. Times the page takes from here on are earlier than those
  // it has already noted, so an update judged by comparing them could be dropped as old.
  await page.clock.setSystemTime(Date.now() - 7_200_000);

  await actAs(guest, `GET /messages/${messageGuid}`);
  await sheetOf(page).getByRole('button', { name: 'Message retrieved: 2 of 2' }).waitFor();
  await deliver('Twenty clocks', { to: [professional], from: guest });
  await row(page, 'Twenty clocks').waitFor();
});

it('subscribes exactly the new list and the cached page after a change of module, and nothing after sign-out', async () => {
  const page = await signedInPage();
  await waitForChannel(professional);
  // Asks for the inbox page that stays subscribed whatever module is shown, to know which guids to
  // expect.
  const inbox = 'GET /messages/search?page=1&pageSize=25&filter={types:[Inbox]}';
  const cachedRows = activeRows(await api(inbox, undefined, await sessionToken()));

  // The list of people subscribes nothing.
  await moduleLink(page, 'People').click();
  await expect.poll(() => subscribedGuids(professional), patiently).toEqual(guidsOf(cachedRows));

  // The wait starts before the click, so the response cannot be missed. "regular" picks the list's
  // own request rather than a refresh caused by an event.
  const listResponse = page.waitForResponse(/messages\/search.*regular/);
  await moduleLink(page, 'Messages').click();
  const rows = activeRows(await (await listResponse).json());
  // The shown list counts with its attachments, the cached page with its rows alone. Rows found in
  // both are merged by `guidsOf`.
  const expected = guidsOf([...cachedRows, ...rows, ...rows.flatMap(({ attachments }) => attachments ?? [])]);
  await expect.poll(() => subscribedGuids(professional), patiently).toEqual(expected);

  await signOut(page);
  await expect.poll(() => sessionsOf(professional)).toEqual([]);
});

it('ignores broken payloads', async () => {
  const { messageGuid } = await deliver('Nineteen clocks', { from: guest, to: [professional] });
  const page = await signedInPage();
  await waitForSubscription(professional, messageGuid);
  const broken = [null, 7, 'text', [], {}, { Type: {}, AssetGuid: 7 }, { Type: 'unknown', AssetName: [] }];
  const events = ['UserTrackingPayload', 'NewAssetPayload', 'SubscriptionPayload'];
  // Sends every broken value under each event name, 3 times 7 or 21 events in all.
  await control(
    'POST /channel/events',
    events.flatMap((event) => broken.map((data) => ({ emailAddress: professional, event, data }))),
  );
  // A genuine change after the broken ones shows that the page still handles events. Only then is
  // the missing badge checked, when the broken events have had their chance to raise one.
  await actAs(professional, `GET /messages/${messageGuid}`);
  await row(page, 'Nineteen clocks').locator('.isread').waitFor();
  expect(await moduleLink(page, 'Files').locator('.badge').count()).toBe(0);
});
