/*
 * Follows a Microsoft account through the browser: connecting, reloading, renewing tokens, signing
 * out, and working without a mailbox. Each test prepares the server through `control`, acts
 * through the page or the app's event bus, and then compares what the page shows with the requests
 * that the server recorded. Rules, accounts and deleted tokens only affect what follows them, so
 * they have to come before the step they are meant for. Where a test looks for the absence of
 * something, it first waits for a sign that the page is ready.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { Seen } from '../../portal/control.ts';
import { deliveriesTo } from '../compose/sentMessages.ts';
import { addRecipient, openCompose, screen, sendButton } from '../compose/steps.ts';
import { openMailbox, showFolder } from '../mailbox/steps.ts';
import {
  control,
  guest,
  hold,
  newPage,
  professional,
  resumeSession,
  row,
  signedInPage,
  waitForMainPage,
} from '../support/journey.ts';
import { finishConnecting } from './busSteps.ts';
import {
  type AppWindow,
  connectOutlook,
  request,
  signInWithMicrosoft,
  storedSecrets,
  waitForOutlookFolders,
} from './microsoft.ts';

/**
 * `:visible` leaves out a tile that is in the document but hidden, so a count of 0 means that the
 * user sees none.
 */
const outlookTile = (page: Page) => page.locator('.dashboard-module[rel=o]:visible');
const folderPanel = (page: Page) => page.locator('#folderSelector');
/**
 * Matches any part of the path and keeps the recorded order. '/outside/' therefore finds the calls
 * to every outside service, '/outlook/refresh' just the renewals.
 */
const requestsTo = async (part: string): Promise<Seen[]> =>
  (await control('GET /requests')).filter(({ path }: Seen) => path.includes(part));
const storedToken = (page: Page) => page.evaluate(() => (window as unknown as AppWindow).App.getPref().outlookHash);

async function connectedPage(): Promise<Page> {
  const page = await newPage();
  await signInWithMicrosoft(page);
  await connectOutlook(page);
  return page;
}

/**
 * Waits until the network is quiet too, so that requests still under way at the logout cannot mix
 * with the next sign-in or with a look at the stored preferences.
 */
async function signOut(page: Page): Promise<void> {
  await page.evaluate(() => (window as unknown as AppWindow).App.logout());
  await page.locator('.main-page').waitFor({ state: 'hidden' });
  await page.waitForLoadState('networkidle');
}

it('connects with one click, and without one at the next sign-in', async () => {
  const page = await newPage();
  await signInWithMicrosoft(page);
  await outlookTile(page).waitFor();
  // Signing in with Microsoft offers the tile, but nothing may be requested under /outside/ before
  // the user connects.
  expect(await requestsTo('/outside/')).toEqual([]);

  await connectOutlook(page);
  await page.getByRole('button', { name: /^Online with/ }).click();
  await page.locator('.connected-resource small', { hasText: 'Connected' }).first().waitFor();
  await outlookTile(page).click();
  await row(page, 'Floor plan').waitFor();
  await folderPanel(page).getByRole('button', { name: /\(4\)/ }).click();
  await folderPanel(page)
    .getByRole('button', { name: /Projects/ })
    .click();
  // Takes the text of each link whether or not it is in view. `arrayContaining` accepts further
  // folders in any order, which is why the unwanted folder needs a check of its own.
  const folders = await folderPanel(page).getByRole('link').allTextContents();
  expect(folders).toEqual(expect.arrayContaining(['Drafts (1)', 'Projects', 'Harbour (1)']));
  expect(folders).not.toContain('Conversation History');

  await signOut(page);
  // `connectOutlook` is left out on purpose: the folders can only appear here if the app connects
  // by itself.
  await signInWithMicrosoft(page);
  await waitForOutlookFolders(page);
  // Once for the click, and once for the sign-in: no token outlives the sign-out.
  expect(await requestsTo('/outlook/connect')).toHaveLength(2);
});

it.each([
  ['outlook', 'o/inbox/', 'Floor plan'],
  ['outlook', 'sp/templates/', 'Letter.txt'],
  ['google', 'g/SENT/', 'Agenda for Monday'],
] as const)('stays in %s at #%s over a reload', async (provider, route, subject) => {
  const page = await newPage();
  await openMailbox(page, provider, control);
  // Changing just the fragment does not load the page again, so the running app has to follow the
  // route. The reload below then starts the app at that same route.
  await page.evaluate((route) => location.assign(`#${route}`), route);
  await row(page, subject).waitFor();
  await page.reload();
  await row(page, subject).waitFor();
  expect(page.url()).toContain(`#${route}`);
});

it('keeps the token when Microsoft is out of service during a reload', async () => {
  const page = await connectedPage();
  // Has to be in place before the reload, because the first two requests for the profile are to
  // fail with 503.
  await control('POST /rules', { path: '/outside/graph/v1.0/me', status: 503, times: 2 });
  await page.reload();
  await waitForMainPage(page);
  // An error answer has no matching `mail`, so the poll goes on until the rule is used up. Nothing
  // here connects again, so the profile can only arrive with the token that was kept.
  await expect.poll(async () => (await request(page, 'outlook:get:profile')).mail).toBe(professional);
});

it('shares the single-use refresh token between two tabs', async () => {
  const first = await connectedPage();
  // Pages of one context share cookies and local storage, so the second tab starts with the
  // session and the token of the first.
  const second = await first.context().newPage();
  await second.goto('/acme/');
  await waitForOutlookFolders(second);
  const read = (page: Page) => request(page, 'outlook:get:profile');
  // The tabs renew in turn and then together. Each round starts by deleting the access tokens,
  // while the refresh tokens stay, so a tab that held on to a refresh token already used by the
  // other would fail.
  for (const tabs of [[first], [second], [first, second]]) {
    await control('DELETE /tokens');
    for (const profile of await Promise.all(tabs.map(read))) expect(profile).toMatchObject({ mail: professional });
  }
  // One renewal for each tab in each round makes 1 + 1 + 2 = 4, and none of them may be refused.
  expect((await requestsTo('/outlook/refresh')).map(({ status }) => status)).toEqual([200, 200, 200, 200]);
});

it('finds every folder in two tabs that are restored at once', async () => {
  const parents = ['A', 'B', 'C', 'D', 'E', 'F', 'G', 'H'];
  // Each mail brings a path of three levels, so 8 parents make 24 folders to read. They have to
  // exist before the account is connected.
  for (const name of parents)
    await control('POST /mailbox', {
      ...{ provider: 'outlook', owner: professional, from: guest },
      folder: `${name}/Letters/Old`,
    });
  const first = await connectedPage();
  const second = await first.context().newPage();
  await second.goto('/acme/');
  await waitForOutlookFolders(second);
  // Microsoft takes four requests at once for a mailbox, whatever tab sends them.
  await control('POST /rules', { path: '/outside/graph/*', answerDelay: 200, times: 1000 });
  // Reloading both at once makes their folder requests overlap, and the delayed answers keep them
  // overlapping.
  await Promise.all([first.reload(), second.reload()]);
  for (const tab of [first, second]) {
    await waitForOutlookFolders(tab);
    // The keys are paths in lower case joined by underscores: 'A/Letters/Old' becomes
    // 'a_letters_old'. A third level is only found if the requests for both levels above it
    // succeeded.
    const keys = await tab.evaluate(() =>
      Object.keys((window as unknown as AppWindow).App.outlookController!.folderRoute!),
    );
    expect(keys).toEqual(expect.arrayContaining(parents.map((name) => `${name.toLowerCase()}_letters_old`)));
  }
});

it.each([
  ['has no mailbox', false],
  ['does not answer', true],
])('has the service notify the recipients of a message if the account %s', async (_, hasMailbox) => {
  await control('POST /people', { emailAddress: professional, provider: 'Microsoft' });
  await control('POST /accounts', { provider: 'outlook', owner: professional, hasMailbox });
  const page = await newPage();
  // Has to be set before the session resumes, since the folders are requested from then on.
  if (hasMailbox) await hold(page, '**/me/mailFolders**');
  await resumeSession(page, professional, '/acme/', { connectedAccounts: 'outlook', ssoType: 'microsoft' });
  await finishConnecting(page, 'outlook');
  // no calendar is offered without a mailbox
  if (!hasMailbox) await page.locator('.dashboard-module[rel=cl]').waitFor({ state: 'detached' });
  // Counted before sending, so that the check below sees this one message and not earlier
  // deliveries.
  const before = await deliveriesTo(guest);
  await openCompose(page);
  await addRecipient(page, guest);
  await sendButton(page).click();
  // half as long as a request to Microsoft may take
  await screen(page).waitFor({ state: 'detached', timeout: 30_000 });
  expect(await deliveriesTo(guest)).toBe(before + 1);
  // The one delivery came from the service, as the account was never asked to send.
  expect(await requestsTo('/sendMail')).toEqual([]);
});

it('starts in the secure messages if the account has no mailbox to start in', async () => {
  await control('POST /people', { emailAddress: professional, provider: 'Microsoft' });
  await control('POST /accounts', { provider: 'outlook', owner: professional, hasMailbox: false });
  await control('POST /settings', { directory: { connectors: [{ name: 'O365' }] } });
  const page = await newPage();
  const preferences = { connectedAccounts: 'outlook', ssoType: 'microsoft', ssouser: true };
  await resumeSession(page, professional, '/acme/', preferences);
  // `count` does not wait. Without this row the check for a dialog could pass on a page that has
  // not finished starting.
  await row(page, 'Salary for next year').waitFor();
  expect(await page.getByRole('alertdialog').count()).toBe(0);
});

it('offers nothing after a sign-in with a password, or to a guest', async () => {
  // The guest has a Microsoft address as well, so the absent tile is not due to another provider.
  await control('POST /people', { emailAddress: guest, provider: 'Microsoft' });
  const [withPassword, asGuest] = [await signedInPage(), await newPage()];
  await signInWithMicrosoft(asGuest, guest);
  for (const page of [withPassword, asGuest]) {
    await row(page).first().waitFor();
    expect(await outlookTile(page).count()).toBe(0);
  }
});

it('renews an expired token unnoticed, and asks once when that fails', async () => {
  const page = await connectedPage();
  // Both searches start together and so meet the expired token at the same moment. Each has its
  // own filter object, by which `request` tells the two answers apart.
  const readTwice = () => Promise.all([1, 2].map(() => request(page, 'api:search:outlook', { page: 1 })));
  await control('DELETE /tokens');
  expect(await readTwice()).toMatchObject([{ totalItems: 60 }, { totalItems: 60 }]);
  // Two searches failed on the expired token, but they have to share a single renewal.
  expect(await requestsTo('/outlook/refresh')).toHaveLength(1);
  // As after a long sleep, the session has expired too.
  await control('DELETE /tokens');
  await control('DELETE /sessions');
  await showFolder(page, 'outlook');
  expect(await page.getByRole('alertdialog').count()).toBe(0);

  // With the refresh tokens gone as well, no renewal can succeed. Both searches then get a
  // `connect` row in place of mails, while the notice appears once and the stored token is
  // dropped.
  await control('DELETE /tokens?refresh=true');
  expect(await readTwice()).toMatchObject([{ results: [{ connect: true }] }, { results: [{ connect: true }] }]);
  await expect.poll(() => page.getByText('Your login to Microsoft 365 has expired').count()).toBe(1);
  expect(await storedToken(page)).toBeUndefined();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Login' }).click();
  await row(page, 'Floor plan').waitFor();
});

it("leaves nothing of one user's account to the next", async () => {
  const page = await connectedPage();
  // Loads the first user's contacts, so that there is something that could be left behind for the
  // next user.
  await request(page, 'api:search:outlook:contacts', {});
  expect(await storedSecrets(page)).toContain('acme/outlookHash');
  await signOut(page);
  expect(await storedToken(page)).toBeUndefined();
  // Session tokens that have ended, so that a bookmarked link does not try them again.
  expect(await storedSecrets(page)).toEqual(['acme/expiredToken']);
  // The first user's requests are still recorded, so the second sign-in is measured by the
  // difference: it may add none before that user connects.
  const before = (await requestsTo('/outside/')).length;
  await signInWithMicrosoft(page, 'wanda@acme.example');
  expect(await storedToken(page)).toBeUndefined();
  expect(await requestsTo('/outside/')).toHaveLength(before);

  await connectOutlook(page);
  expect((await request(page, 'api:search:outlook:contacts', {})).results).toEqual([]);
  await outlookTile(page).click();
  // The panel must have been filled before its text is searched for what should not be there.
  // 'attached' is enough, as the entry need not be in view.
  await folderPanel(page).getByText('Drafts').waitFor({ state: 'attached' });
  expect(await folderPanel(page).textContent()).not.toContain('Projects');
});

it.each([
  ['the state that was sent', true],
  ['another state', false],
])('comes back from the authorize page with %s', async (_, isOwn) => {
  const page = await signedInPage();
  await page.evaluate(() => (window as unknown as AppWindow).App.vent.pub('outlook:connect'));
  await page.waitForURL(/oauth2\/authorize/);
  // Puts a 0 in front of the value, so that 'state=abc' becomes 'state=0abc'. The sign-in then
  // continues with a state that the app did not send.
  if (!isOwn) await page.goto(page.url().replace('state=', 'state=0'));
  await page.getByRole('button', { name: professional }).click();
  await waitForMainPage(page);
  // The pattern is anchored at the end, so no code or state may remain in the address, whichever
  // way the sign-in ended.
  expect(page.url()).toMatch(/\/acme\/(#m\/[\w-]+\/)?$/);
  expect(await request(page, 'outlook:status:check')).toBe(isOwn);
  expect(Boolean(await storedToken(page))).toBe(isOwn);
});
