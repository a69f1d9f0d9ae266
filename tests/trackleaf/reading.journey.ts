import { expect, it } from 'vitest';
import {
  admin,
  api,
  axeViolations,
  control,
  everySize,
  guest,
  newPage,
  professional,
  resumeSession,
  sessionToken,
  signedInPage,
} from '../support/journey.ts';
import { cell, openSheet, panelButton, sheet } from './steps.ts';

const wanda = 'wanda@acme.example';
const yesterday = new Date(Date.now() - 86_400_000).toISOString();

const send = (message: object = {}) =>
  control('POST /messages', {
    from: professional,
    to: [wanda, guest],
    cc: [admin],
    subject: 'Clocks',
    body: '<p>Tick</p>',
    ...message,
  });
const mailCount = async (to: string) => (await control(`GET /mails?to=${to}`)).length;

it('shows who has read, follows a refresh, and notifies one or all of the others again', async () => {
  const { messageGuid } = await send();
  const page = await signedInPage();
  await openSheet(page, messageGuid);
  await panelButton(page, 'Audit').click();
  await sheet(page).getByRole('button', { name: 'Message retrieved: 0 of 3' }).waitFor();

  await api(`GET /messages/${messageGuid}`, undefined, await sessionToken(wanda));
  await sheet(page).getByRole('button', { name: 'Refresh' }).click();
  await cell(page, 'Wanda', /Retrieved: \d/).waitFor();
  await sheet(page).getByRole('button', { name: 'Message retrieved: 1 of 3 33%' }).waitFor();

  const counts = () => Promise.all([wanda, guest, admin].map(mailCount));
  const before = await counts();
  const newMails = async () => (await counts()).map((count, index) => count - before[index]!);
  const tooltip = page.getByRole('tooltip').filter({ hasText: 'Gustav' });
  await control('POST /rules', {
    method: 'PUT',
    path: '/svc/acme/api/v1/messages/*',
    errorCode: '5',
    message: 'Not now',
  });
  await cell(page, 'Gustav', 'Retrieved: Not yet').hover();
  await tooltip.getByRole('button', { name: 'Yes, resend' }).click();
  await page.getByRole('alertdialog').filter({ hasText: 'Not now' }).getByRole('button', { name: 'OK' }).click();

  await cell(page, 'Gustav', 'Retrieved: Not yet').hover();
  const resend = tooltip.getByRole('button', { name: 'Yes, resend' });
  await resend.hover();
  const place = await resend.boundingBox();
  await resend.click();
  await tooltip.getByText('Done').waitFor();
  expect(await newMails()).toEqual([0, 1, 0]);
  // else a second press would notify everybody
  expect(await resend.boundingBox()).toEqual(place);
  await tooltip.getByRole('button', { name: 'Renotify all unread' }).click();
  await expect.poll(newMails).toEqual([0, 2, 1]);

  await sheet(page).getByRole('button', { name: 'Message retrieved' }).click();
  await page.waitForURL(/\/n\/\w+\/rv\/$/);
});

it('opens a reply from its cell by keyboard alone, and shows names as text', async () => {
  await control('POST /people', { emailAddress: wanda, firstName: '<img src=x onerror=alert(1)>' });
  const { messageGuid } = await send();
  await send({
    from: wanda,
    to: [professional],
    cc: [],
    subject: 'Re: Clocks',
    parentGuid: messageGuid,
    action: 'reply',
  });
  const page = await signedInPage();
  await openSheet(page, messageGuid);
  await cell(page, '<img src=x', /Replied: \d/).waitFor();
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
  };
  const focused = () =>
    page.evaluate(() => (document.activeElement!.ariaLabel ?? document.activeElement!.textContent!).trim());
  const toReply = ['ArrowRight', 'ArrowRight', 'ArrowRight', 'ArrowDown'];
  const viewButton = page.getByRole('button', { name: 'View message', exact: true });

  await panelButton(page, 'Overview').focus();
  await press('Tab', ...toReply);
  await viewButton.waitFor();
  expect(await page.getByRole('tooltip').last().innerText()).toContain('<img src=x');
  await press('Enter', 'Escape');
  expect(await focused()).toMatch(/^Replied: /);
  await press('ArrowRight', 'Tab');
  expect(await focused()).toBe('Security Policies');

  await press('Shift+Tab', ...toReply);
  await viewButton.waitFor();
  await press('Enter', 'Tab');
  expect(await focused()).toBe('Security Policies');
  await expect.poll(() => page.locator('[role=tooltip]').count()).toBe(0);

  await press('Shift+Tab', ...toReply);
  await viewButton.waitFor();
  await press('Enter', 'Enter');
  await sheet(page).getByText('Subject: Re: Clocks').waitFor();
});

it('labels and explains each state of a message, and carries the folds from one to the next', async () => {
  const page = await signedInPage();
  const states: Array<[message: object, label: string | undefined, words: string, explanation: string | undefined]> = [
    [{ allowReply: false }, undefined, 'Replied: Reply Freeze', 'repl'],
    [{ recall: true }, 'Recalled', 'Printed: Recalled', 'has been recalled'],
    [{ expiryDate: yesterday }, 'Expired', 'Printed: Expired', 'has expired'],
    [{ retentionDate: yesterday }, 'Shredded', 'Printed: Shredded', 'has been shredded'],
    [{ fyeoType: 'UniquePassword', password: '2468' }, 'FYEO', 'Printed: Locked', undefined],
    [{ allowTracking: false }, undefined, 'Printed: Not shared', 'deactivated'],
    [{ shareTracking: false }, undefined, 'Printed: Not shared', 'not being shared'],
  ];
  for (const [index, [message, label, words, explanation]] of states.entries()) {
    const { messageGuid } = await send({ from: wanda, to: [professional], ...message });
    await openSheet(page, messageGuid, 'am');
    if (index === 0) await panelButton(page, 'Security Policies').click();
    expect(await panelButton(page, 'Security Policies').getAttribute('aria-expanded')).toBe('true');
    expect(await sheet(page).locator('.message-alive-status').allInnerTexts()).toEqual(label ? [label] : []);
    await cell(page, 'Adele', words).hover();
    if (explanation) await page.getByRole('tooltip').getByText(explanation).last().waitFor();
  }
});

it('tells a failed search from an empty one, and shows twenty rows of a long list until asked', async () => {
  const to = Array.from({ length: 20 }, (_, index) => `reader${index}@acme.example`);
  for (const emailAddress of to) await control('POST /people', { emailAddress });
  const { messageGuid } = await send({ to, cc: [] });
  const page = await signedInPage();
  await control('POST /rules', { path: '/svc/acme/api/v1/tracking/message/search', status: 500 });
  await openSheet(page, messageGuid);
  await sheet(page).getByRole('alert').getByRole('button', { name: 'Refresh' }).click();
  await sheet(page).getByRole('alert').waitFor({ state: 'hidden' });

  const rows = sheet(page).getByRole('rowheader');
  await expect.poll(() => rows.count()).toBe(20);
  await sheet(page).getByRole('button', { name: 'Show more' }).click();
  expect(await rows.count()).toBe(21);
  await sheet(page).getByRole('button', { name: 'Show less' }).waitFor();
});

it('shows the QR code in the support window, and copies its text', async () => {
  const { messageGuid } = await send();
  const page = await signedInPage(professional, { permissions: ['clipboard-read', 'clipboard-write'] });
  await openSheet(page, messageGuid);
  await panelButton(page, 'Audit').click();
  await sheet(page).getByRole('button', { name: messageGuid }).click();
  const image = page.getByRole('alertdialog').locator('img');
  await expect.poll(() => image.evaluate((one: HTMLImageElement) => one.naturalWidth)).toBeGreaterThan(0);
  await page.getByRole('button', { name: 'Copy to clipboard' }).click();
  await expect
    .poll(() => page.evaluate(() => navigator.clipboard.readText()))
    .toMatch(
      new RegExp(`^Portal name: Acme Advisers\nDate: .+\nStatus: Active\nTracking #: ${messageGuid}\nURL: http`),
    );
});

it.each(everySize)('fits in German at a large font and is accessible on a %s', async (_, size) => {
  await api('PUT /user/settings', { language: 'de' }, await sessionToken());
  const { messageGuid } = await send({ allowForward: false, acts: { [wanda]: ['read'] } });
  const page = await signedInPage(professional, size);
  await page.evaluate(() => document.documentElement.style.setProperty('font-size', '20px'));
  await openSheet(page, messageGuid);
  await sheet(page).getByRole('heading', { name: 'Nachrichtendetails' }).waitFor();
  const folded = sheet(page).getByRole('heading').getByRole('button', { expanded: false });
  while ((await folded.count()) > 0) await folded.first().click();
  await sheet(page).locator('.module-message-forwardfreeze .info-icon').click();
  await page.getByRole('tooltip').getByRole('heading').last().waitFor();
  expect(await axeViolations(page)).toEqual([]);
  expect(await sheet(page).evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0);
});

it('shows a guest only the reading of others, and explains the totals that are withheld', async () => {
  const { messageGuid } = await send({ acts: { [wanda]: ['read', 'print'] } });
  await control('POST /settings', { service: { advancedTracking: { enabled: false } } });
  const page = await signedInPage(guest);
  await openSheet(page, messageGuid, 'am');
  await cell(page, 'Wanda', /Retrieved: \d/).waitFor();
  await cell(page, 'Wanda', 'Printed: N/A').waitFor();
  await panelButton(page, 'Audit').click();
  await sheet(page).getByRole('button', { name: 'Message forwarded: N/A' }).click();
  await page.getByRole('alertdialog').getByText('User Group Restriction').waitFor();
});

it('shows a campaign without participants, totals or tracking number', async () => {
  const { results } = await api('GET /campaigns/search', undefined, await sessionToken());
  const page = await newPage();
  await resumeSession(page, professional, `/acme/?sm=1&xo=1#c/_/v/${results[0].guid}/`);
  await sheet(page).getByText('Secure Campaign').waitFor();
  await panelButton(page, 'Audit').click();
  expect(await sheet(page).locator('dt').allInnerTexts()).toEqual(['Delivered:', 'Expiry:', 'Retention:']);
  expect(await sheet(page).locator('table, .aggregates').count()).toBe(0);
});

it('in sheet-only mode, asks for the PIN until it is right, and never fetches the body', async () => {
  const { messageGuid } = await send({ from: wanda, to: [professional], fyeoType: 'UniquePassword', password: '2468' });
  const page = await newPage();
  await resumeSession(page, professional, `/acme/?sm=1&xo=1#m/am/v/${messageGuid.replaceAll('-', '')}/`);
  const pin = page.locator('dialog[open]').getByLabel('FYEO PIN', { exact: true });
  const enter = async (text: string) => {
    await pin.fill(text);
    await pin.press('Enter');
  };
  const confirm = (notice: string) =>
    page.getByRole('alertdialog').filter({ hasText: notice }).getByRole('button', { name: 'OK' }).click();
  await enter('');
  await confirm('FYEO PIN required');
  await enter('1111');
  await confirm('Incorrect Password');
  await sheet(page).locator('.password-locked').first().waitFor();
  await enter('2468');
  await sheet(page).getByText('Subject: Clocks').waitFor();
  expect(await sheet(page).locator('.password-locked').count()).toBe(0);

  const requests: Array<{ path: string; query: string }> = await control('GET /requests');
  const reads = requests.filter(({ path }) => /\/messages\/[\da-f-]{32,}$/.test(path));
  expect(reads.map(({ query }) => new URLSearchParams(query).get('retrieveBody'))).toEqual(['false', 'false', 'false']);
});

it('shows a document’s signers and viewers, and reminds the one who has not signed', async () => {
  const { attachmentGuids } = await send({
    files: [{ name: 'Contract.pdf', type: 'ESignature' }],
    acts: { [wanda]: ['read', 'sign'] },
  });
  const page = await newPage();
  await resumeSession(page, professional, `/acme/?sm=1&xo=1#d/a/v/${attachmentGuids[0].replaceAll('-', '')}/`);
  await cell(page, 'TO: Wanda', /Signed: \d/).waitFor();
  await cell(page, 'CC: Adele', 'Signed: N/A').waitFor();
  await sheet(page).getByText('1 of 2').waitFor();
  await sheet(page).getByRole('rowheader', { name: 'FR: Petra Probe' }).waitFor();

  const before = await Promise.all([wanda, guest].map(mailCount));
  await cell(page, 'TO: Gustav', 'Signed: Not yet').hover();
  await page.getByRole('button', { name: 'Send reminder to all unsigned' }).click();
  await page.getByRole('tooltip').getByText('Done').waitFor();
  expect(await Promise.all([wanda, guest].map(mailCount))).toEqual([before[0], before[1] + 1]);
  await sheet(page).getByRole('button', { name: 'Refresh' }).click();
  await cell(page, 'Gustav', /Reminded: \d/).waitFor();
  expect(await axeViolations(page)).toEqual([]);
});
