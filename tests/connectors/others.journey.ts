/*
 * Connects the signed-in page to several outside services and reads something from each, over the
 * event bus or by calling a controller in the page. Connecting is always two steps, publishing the
 * connect event and then `finishConnecting`, except for QuickBooks, which hands over to a script,
 * and ActiveSync, which starts from a code in the address. The requests recorded by `control` show
 * which outside path an answer came from.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { control, newPage, origin, professional, signedInPage, waitForSignInForm } from '../support/journey.ts';
import { ask, finishConnecting, type Json, publish } from './busSteps.ts';

/**
 * Pastes `call` into the executor of a promise that runs in the page. The text has to pass on or
 * call `done`, or the promise never settles. It may also be a block in braces, as the QuickBooks
 * test uses.
 */
const callBack = (page: Page, call: string) => page.evaluate<Json>(`new Promise((done) => ${call})`);

const documentUrl = (page: Page) =>
  ask(page, 'adobesign:get:agreement:document:url', { aid: 'agreement-1', did: 'document-1' });

// `prefix` names the bus events, the provider to finish connecting and the folder under /outside/.
// For 'box' the recorded path is thus /outside/box/2.0/folders/0.
test.each([
  {
    prefix: 'adobesign',
    read: documentUrl,
    answer: { url: 'https://sign.example/Lease.pdf' },
    path: '/eu1/api/rest/v5/agreements/agreement-1/documents/document-1/url',
  },
  {
    prefix: 'box',
    read: (page: Page) => callBack(page, 'App.boxController.getRootFolder(done)'),
    answer: { name: 'All Files' },
    path: '/2.0/folders/0',
  },
  {
    prefix: 'docusign',
    read: (page: Page) => callBack(page, 'App.docuSignController.getProfile(done)'),
    answer: { email: professional },
    path: '/oauth/userinfo',
  },
  {
    prefix: 'dropbox',
    read: (page: Page) => ask(page, 'dropbox:list:folder'),
    answer: { entries: [{ name: 'Notes.txt' }] },
    path: '/2/files/list_folder',
  },
])('$prefix connects, answers, and disconnects once its tokens are gone', async ({ prefix, read, answer, path }) => {
  const page = await signedInPage();
  await publish(page, `${prefix}:connect`);
  await finishConnecting(page, prefix);
  expect(await read(page)).toMatchObject(answer);
  expect(await control('GET /requests')).toContainEqual(expect.objectContaining({ path: `/outside/${prefix}${path}` }));

  // Removes the refresh tokens too, so the connector cannot recover by renewing and has to report
  // 401.
  await control('DELETE /tokens?refresh=true');
  expect((await read(page)).error.code).toBe(401);
  // If the token was just being renewed, only the next request finds the new one rejected too.
  const isConnected = async () => (await read(page)) && ask(page, `${prefix}:status:check`);
  await expect.poll(isConnected).toBe(false);
});

test('Adobe Sign answers its other requests', async () => {
  const page = await signedInPage();
  await publish(page, 'adobesign:connect');
  await finishConnecting(page, 'adobesign');
  // The names are completed to 'adobesign:get:…' below. Each is also passed to `expect` as the
  // message, so a failure tells which request it was.
  const requests: Array<[event: string, args: unknown[], expected: object]> = [
    ['users', [], { userInfoList: [{ email: professional }] }],
    ['agreements', [], { userAgreementList: [{ name: 'Lease' }] }],
    ['agreement', ['agreement-1'], { name: 'Lease' }],
    ['agreement:documents', ['agreement-1'], { documents: [{ name: 'Lease.pdf' }] }],
    ['agreement:document', [{ aid: 'agreement-1', did: 'document-1' }], { name: 'Lease.pdf' }],
  ];
  for (const [name, args, expected] of requests)
    expect(await ask(page, `adobesign:get:${name}`, ...args), name).toMatchObject(expected);
});

test('DocuSign exchanges a code where it gets one in place of a token', async () => {
  const page = await signedInPage();
  // Set before connecting, so that the authorize request already asks for a code. The recorded
  // call to the token path proves that the connector exchanged it.
  await page.route(/docusign\/oauth\/auth\?/, (route) =>
    route.continue({ url: route.request().url().replace('response_type=token', 'response_type=code') }),
  );
  await publish(page, 'docusign:connect');
  await finishConnecting(page, 'docusign');
  const exchange = { path: '/outside/docusign/oauth/token', status: 200 };
  expect(await control('GET /requests')).toContainEqual(expect.objectContaining(exchange));
});

test('QuickBooks leaves the authorization to its own script', async () => {
  const page = await signedInPage();
  // The `intuit` object has to exist before the event is published. `setup` keeps the options and
  // the click handler hands them back, so the result is only right if `setup` was called before
  // the click.
  const options = await callBack(
    page,
    `{
      let options;
      const controller = { onConnectToIntuitClicked: () => done(options) };
      window.intuit = { ipp: { anywhere: { setup: (given) => (options = given), controller } } };
      App.vent.pub('quickbooks:connect');
    }`,
  );
  expect(options).toEqual({
    grantUrl: `${origin()}/outside/quickbooks/Connect/Begin?oauth_token=sample-quickbooks`,
    datasources: { quickbooks: true, payments: false },
  });
});

test('ActiveSync exchanges the launch code and reads pages of mail', async () => {
  const page = await newPage();
  await page.goto('/acme/?activesync&code=spent');
  await waitForSignInForm(page);
  // A spent code gives no session: the request answers 401, no data is kept, and there is no next
  // page to fetch, which `getNextMessages` reports as false.
  expect(await callBack(page, 'ActiveSync.getFolders(done)')).toMatchObject({ status: 401 });
  expect(await page.evaluate('[ActiveSync.data, ActiveSync.getNextMessages()]')).toEqual([{}, false]);

  // `authCall` leaves the page, so the wait for the load has to start with it. Started afterwards,
  // it could miss the event.
  await Promise.all([page.waitForEvent('load'), page.evaluate('ActiveSync.authCall()')]);
  await waitForSignInForm(page);
  expect(page.url()).not.toContain('code=');
  const first = await callBack(page, 'ActiveSync.getMessages(undefined, done)');
  const second = await callBack(page, 'ActiveSync.getNextMessages(done)');
  // The set drops repeated ids, so a second page that overlapped the first would bring the number
  // below 20.
  expect(new Set([...first.value, ...second.value].map(({ Id }) => Id)).size).toBe(20);
  const mail = await callBack(page, `ActiveSync.getMessage('${first.value[0].Id}', done)`);
  expect(mail.Subject).toBe('Floor plan and price list');
});
