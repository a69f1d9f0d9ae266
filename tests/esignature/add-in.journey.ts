/*
 * Tests the portal in the frame of a page that acts as the mail add-in, where documents,
 * signatures and files open in windows of their own. Some tests only check the address with which
 * a window is opened, and others wait for the new page and work in it. In both cases the listener
 * is set up before the click, since the window can open before the click returns. Messages and
 * drafts are mostly created through the control interface beforehand.
 */
import type { Frame, Page, Route } from 'playwright-core';
import { expect, it } from 'vitest';
import { makePdf } from '../../portal/bytes/pdf.ts';
import { press } from '../compose/steps.ts';
import {
  addInScript,
  api,
  control,
  guest,
  hold,
  newPage,
  openInFrame,
  password,
  professional,
  sessionToken,
  waitForSignInForm,
} from '../support/journey.ts';
import { chooseInMenu } from '../upload/steps.ts';
import { boxesOn, skipProcessing, tag, waitForDesign } from './boxSteps.ts';

/** Opens a route in the frame of a page that presents itself as the mail add-in. `query` signs in by default. */
async function openInAddIn(route: string, query?: string): Promise<{ page: Page; pane: Frame }> {
  // `page` is the outer page, which owns the keyboard, the clock and the browser context, while
  // `pane` is the frame with the portal. A query that is given replaces the one with the token, as
  // in the test that signs in by hand.
  const page = await newPage();
  const source = `/acme/${query ?? `?t=${encodeURIComponent(await sessionToken())}`}#${route}`;
  return { page, pane: await openInFrame(page, source, { width: 400, script: addInScript }) };
}

/** The address that the new window was opened with. */
async function windowOpenedBy(page: Page, action: () => Promise<void>): Promise<string> {
  // Listens through the DevTools protocol, which reports the address as it was requested, before
  // the new window can change it. The events arrive only after `Page.enable`, so both that and the
  // listener must precede the action.
  const session = await page.context().newCDPSession(page);
  await session.send('Page.enable');
  const opened = new Promise<string>((resolve) => session.on('Page.windowOpen', ({ url }) => resolve(url)));
  await action();
  return opened;
}

// The address must carry single mode, a session token and the route to one document, whose
// identifier is 32 hexadecimal digits without hyphens. A key may follow.
it('opens a row in single mode', async () => {
  const { page, pane } = await openInAddIn('d/a/');
  const address = await windowOpenedBy(page, () => pane.getByRole('link', { name: 'Partnership' }).click());
  expect(address).toMatch(/\/acme\?sm=1&t=.+#d\/a\/v\/[\da-f]{32}(\?key=.+)?$/);
});

it('designs a document in a window of its own, which learns the names late, and which "Save & close" closes', async () => {
  const files = [{ name: 'Lease.pdf', type: 'ESignature' }];
  const draft = { from: professional, to: [guest], isDraft: true, files };
  const { messageGuid, attachmentGuids } = await control('POST /messages', draft);
  const { page, pane } = await openInAddIn(`m/d/c/${messageGuid}/`);
  const opened = page.context().waitForEvent('page');
  // Requests for contacts from the pane pass, while the one from the design window is held back
  // and handed to the test as a route.
  const contacts = new Promise<Route>((resolve) =>
    page
      .context()
      .route(/\/user\/contacts/, (route) => (route.request().frame() === pane ? route.continue() : resolve(route))),
  );
  await chooseInMenu(pane, 'Lease', /Design/);
  const design = await opened;
  await waitForDesign(design);
  // A box is placed while the contacts are still held back, so designing must not depend on them.
  // Only after the request continues does the box have to show the name.
  await tag(design, guest, 'Initials').click();
  await (await contacts).continue();
  await boxesOn(design, 1)
    .getByRole('button', { name: /^GG, Gustav/ })
    .waitFor();
  // Both promises start together, because the window may close before the click has resolved.
  await Promise.all([design.waitForEvent('close'), design.getByRole('button', { name: 'Save & close' }).click()]);
  const { signatures } = await api(
    `GET /attachments/${attachmentGuids[0]}/draft/signatures`,
    undefined,
    await sessionToken(),
  );
  // Read from the service after the window has closed, which shows that the box was saved to the
  // draft.
  expect(signatures).toMatchObject([{ emailAddress: guest, placeholders: [{ type: 'Initials' }] }]);
});

it('designs a document for a recipient who was added just before, once the draft is saved', async () => {
  const draft = { from: professional, to: [], isDraft: true, files: [{ name: 'Lease.pdf', type: 'ESignature' }] };
  const { messageGuid } = await control('POST /messages', draft);
  const { page, pane } = await openInAddIn(`m/d/c/${messageGuid}/`);
  // Holds back the request that saves the draft until `release` is called, so that the state in
  // between can be examined.
  const release = await hold(page, '**/save', 'PUT');
  await pane.getByRole('combobox', { name: 'To', exact: true }).fill(guest);
  await page.keyboard.press('Enter');
  const opened = page.context().waitForEvent('page');
  const saving = page.waitForRequest('**/save');
  await chooseInMenu(pane, 'Lease', /Design/);
  await saving;
  await pane.locator('.ajax-loader-text:visible', { hasText: 'Saving...' }).waitFor();
  // The save is under way and the loader is showing, yet the outer page must still be the only
  // one: the design window may open only after the save.
  expect(page.context().pages()).toEqual([page]);
  release();
  await waitForDesign(await opened);
  await tag(await opened, guest, 'Initials').waitFor();
});

it('designs a document of the wizard for a signatory who was added just before', async () => {
  const { page, pane } = await openInAddIn('d/cd/');
  const buffer = await makePdf('Lease', ['One room']);
  await pane.getByLabel('Drag & Drop').setInputFiles([{ name: 'Lease.pdf', mimeType: 'application/pdf', buffer }]);
  await press(pane, 'Next');
  await pane.getByRole('combobox', { name: 'Signatory 1' }).fill(guest);
  // The menu of the file is on the step before the signatories, so the test goes back, and the new
  // signatory has to survive that.
  await press(pane, 'Back');
  // Moves the page's clock ten seconds ahead, past the five in which a new upload cannot be
  // designed.
  await skipProcessing(page);
  const opened = page.context().waitForEvent('page');
  await chooseInMenu(pane, 'Lease', /Design/);
  await waitForDesign(await opened);
  await tag(await opened, guest, 'Initials').waitFor();
});

it('keeps its session while a document is designed, and leaves no key for who does not stay logged in', async () => {
  const draft = { from: professional, to: [guest], isDraft: true, files: [{ name: 'Lease.pdf', type: 'ESignature' }] };
  const { messageGuid } = await control('POST /messages', draft);
  // Opens without a token in the address, so that the session comes from the sign-in form, with
  // "Keep me" switched off.
  const { page, pane } = await openInAddIn(`m/d/c/${messageGuid}/`, '');
  await pane.getByRole('textbox', { name: 'Email address' }).fill(professional);
  await pane.getByRole('button', { name: 'Next' }).click();
  await pane.getByRole('switch', { name: /Keep me/ }).uncheck();
  await pane.getByLabel('Password').fill(password);
  await pane.getByRole('button', { name: 'Secure Login' }).click();
  const opened = page.context().waitForEvent('page');
  await chooseInMenu(pane, 'Lease', /Design/);
  const design = await opened;
  await waitForDesign(design);
  // The design window must work without the token in its address.
  expect(design.url()).not.toContain('t=');
  const session = await pane.evaluate<string>('App.sessionToken');
  // The pane's own token must still be accepted by the service after the design window has opened.
  expect((await api('GET /user/settings', undefined, session)).emailAddress).toBe(professional);

  await Promise.all([design.close(), page.close()]);
  // A new page in the same context shares cookies and local storage with the closed ones. If it
  // shows the sign-in form, they hold nothing that would sign the user in.
  const next = await page.context().newPage();
  await next.goto('/acme/');
  await waitForSignInForm(next);
});

// Unlike rows and files, this address has no `sm=1`: the token follows directly, then the route to
// the signature settings.
it('draws the signature in a new window', async () => {
  const { page, pane } = await openInAddIn('s/a/v/esignature');
  const address = await windowOpenedBy(page, () => pane.getByRole('button', { name: 'Draw my own signature' }).click());
  expect(address).toMatch(/\/acme\?t=.+#s\/\w+\/v\/esignature/);
});

it('opens a file from under a message row in single mode', async () => {
  await control('POST /messages', { from: guest, to: [professional], subject: 'Clock papers', files: ['Offer.pdf'] });
  const { page, pane } = await openInAddIn('m/am/');
  // Opens the list of attachments under the row, which holds the button for the file.
  await pane.locator('.attachments-line').first().click();
  const address = await windowOpenedBy(page, () => pane.getByRole('button', { name: 'Offer' }).first().click());
  expect(address).toMatch(/\/acme\?sm=1&t=.+#f\/a\/v\/[\da-f]{32}(\?key=.+)?$/);
});

it('returns from the tracking sheet to its message', async () => {
  const message = { from: guest, to: [professional], body: '<p>Tick and tock</p>' };
  const { messageGuid } = await control('POST /messages', message);
  // Routes take the identifier without the hyphens that the service returns.
  const { pane } = await openInAddIn(`m/am/v/${messageGuid.replaceAll('-', '')}/`);
  await pane.getByRole('button', { name: 'View Message Details' }).click();
  // Limited to the tracking sheet, so that no other "Back" button in the pane is pressed.
  await pane.locator('#page-trackleaf').getByRole('button', { name: 'Back' }).click();
  await pane.getByText('Tick and tock').waitFor();
});
