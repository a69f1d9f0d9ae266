import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { axeViolations, control, everySize, guest, professional, signedInPage } from '../support/journey.ts';
import { deliveriesTo, draftRoute, sendRequests } from './sentMessages.ts';
import { notice, openCompose, press, sendButton, waitUntilClosed } from './steps.ts';

const strangers = ['nora@new.example', 'nils@new.example'];

const refuseOnce = (page: Page, url: string | RegExp, errorCode: string, message: string) =>
  page.route(url, (route) => route.fulfill({ status: 400, json: { responseStatus: { errorCode, message } } }), {
    times: 1,
  });

it('explains each refusal, shows the service’s words as text, and stays ready to send', async () => {
  const page = await signedInPage();
  await openCompose(page, await draftRoute());
  const refusals: Array<[code: string, message: string, shown: RegExp, button: string]> = [
    ['30', 'Not members.', /New User\(s\).*Not members\./s, 'Cancel'],
    ['1206024', 'Bad.', /Warning.*were not recognized/s, 'Correct recipients'],
    ['17', 'Words:\n- <b>tock</b>', /Blacklisted keyword.*Words:\n\n<b>tock<\/b>/s, 'Back to compose'],
    ['8871', 'Off: a@b.example, c@d.example', /before sending:\na@b\.example\nc@d\.example/, 'Correct recipients'],
    ['45', 'Many.', /\(CRA\).*Multiple new users detected/s, 'OK'],
    ['1206906', 'a@b.example', /messaging portal\na@b\.example/, 'OK'],
    ['922', 'Off.', /Warning.*\(FYEO\) is disabled/s, 'OK'],
    ['28', 'Limit.', /No messages remaining.*in one day/s, 'Yes'],
    ['1205908', 'No replies.', /Compose Error.*No replies\./s, 'OK'],
    ['500', '', /^Error.*restart the application/s, 'OK'],
  ];
  for (const [code, message, shown, button] of refusals) {
    await refuseOnce(page, '**/send', code, message);
    await sendButton(page).click();
    expect(await notice(page).innerText()).toMatch(shown);
    await press(page, button);
    if (button === 'Correct recipients') await page.locator('#composeTo:focus').waitFor();
  }
  for (const [code, shown] of [
    ['915', 'The parent message has been recalled.'],
    ['500', 'The vault is closed.'],
  ] as const) {
    await refuseOnce(page, /retrieveBody/, code, 'The vault is closed.');
    await sendButton(page).click();
    await notice(page).getByText(shown).waitFor();
    await press(page, 'OK');
  }
  expect(await sendRequests()).toEqual([]);

  await refuseOnce(page, '**/send', '79', 'Sent all the same.');
  await sendButton(page).click();
  await waitUntilClosed(page);
});

it('invites new users after a question, without asking about attachments again', async () => {
  const page = await signedInPage();
  await openCompose(page, await draftRoute({ to: [guest, ...strangers], body: '<p>See attached.</p>' }));
  await sendButton(page).click();
  await press(page, 'Send the message as is');
  await notice(page).getByText('Do you want to invite them?').waitFor();
  expect(await notice(page).innerText()).toContain(strangers.join('\n'));
  // it is certain that nothing was sent, and the question need not wait for another answer
  const paths: string[] = (await control('GET /requests')).map(({ path }: { path: string }) => path);
  const refused = paths.findLastIndex((path) => path.endsWith('/send'));
  expect(paths.slice(refused).filter((path) => /messages\/[\w-]{32,}$/.test(path))).toEqual([]);
  await press(page, 'Yes, invite');
  await waitUntilClosed(page);
  expect(await sendRequests()).toMatchObject([{ inviteNewUsers: false }, { inviteNewUsers: true }]);
  expect(await deliveriesTo(strangers[0]!)).toBe(1);
});

it.each(everySize)('invites a new user with an access code on a %s', async (_, size) => {
  const cra = { craCaption: 'member number', senderHelpLink: 'help.acme.example' };
  await control('POST /settings', { compose: { needsCode: true }, service: { cra } });
  const page = await signedInPage(professional, size);
  await openCompose(page, await draftRoute({ to: [strangers[0]] }));
  await sendButton(page).click();
  const help = notice(page).getByRole('link', { name: 'please enter their member number below.' });
  expect(await help.getAttribute('href')).toBe('http://help.acme.example');
  await page.keyboard.type('4711\n');
  await notice(page).getByText('CRA codes cannot be empty.').waitFor();
  await page.keyboard.press('Tab');
  await page.keyboard.type('471\n');
  await notice(page).getByText('The CRA codes must match.').waitFor();
  expect(await axeViolations(page)).toEqual([]);
  await page.keyboard.type('1\n');
  await waitUntilClosed(page);
  expect((await sendRequests()).at(-1)).toMatchObject({ inviteNewUsers: true, craCode: '4711' });
  expect(await deliveriesTo(strangers[0]!)).toBe(1);
});

it('names disabled recipients where the portal hides addresses', async () => {
  await control('POST /settings', { service: { hideEmail: { enabled: true } } });
  await control('POST /people', { emailAddress: 'wanda@acme.example', state: 'Disabled' });
  const page = await signedInPage();
  await openCompose(page, await draftRoute({ to: ['wanda@acme.example'] }));
  await sendButton(page).click();
  await notice(page).getByText('have been disabled').waitFor();
  expect(await notice(page).innerText()).not.toContain('@');
});
