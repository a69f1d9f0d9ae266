// The Outlook connector's requests, published on the bus of the real page.
import type { Page } from 'playwright-core';
import { beforeEach, expect, it } from 'vitest';
import type { Seen } from '../../portal/control.ts';
import { resumeMailbox } from '../mailbox/resumeMailbox.ts';
import { control, newPage, professional } from '../support/journey.ts';
import { startMessage, tile } from '../upload/steps.ts';
import { type Json, publish } from './busSteps.ts';
import { type AppWindow, request } from './microsoft.ts';

/**
 * The path under which the server records requests to Microsoft Graph, and to which the rules
 * below apply.
 */
const graph = '/outside/graph/v1.0';
const wanda = 'wanda@acme.example';
/**
 * Replaced before each test. The helpers below read it when they are called, so they work on the
 * current test's page.
 */
let page: Page;

beforeEach(async () => {
  page = await newPage();
  await resumeMailbox(page, 'outlook');
});

const ask = (event: string, ...args: unknown[]) => request(page, event, ...args);
/**
 * Pages of 25 are asked for throughout, which the expected page numbers below depend on.
 */
const search = (filter: object, pageNumber = 1) =>
  ask('api:search:outlook', { filter, page: pageNumber, pageSize: 25 });
/**
 * Part of a subject is enough: 'Floor plan' finds 'Floor plan and price list'. It takes the first
 * hit and throws if there is none, so the text has to be in a mail of the test mailbox.
 */
const mailId = async (searchCriteria: string): Promise<string> => (await search({ searchCriteria })).results[0].id;
/**
 * `mail` is spread last, so a test can replace the sender or any other default.
 */
const arrive = (mail: object) =>
  control('POST /mailbox', { provider: 'outlook', owner: professional, from: wanda, ...mail });
const mailbox = (owner: string) => control(`GET /mailbox?provider=outlook&owner=${owner}`);
/**
 * Files and contacts carry a name, mails and events a subject. The order of the results is kept,
 * so the checks cover sorting too.
 */
const names = ({ results }: { results: Array<{ name?: string; subject?: string }> }) =>
  results.map(({ name, subject }) => name ?? subject);

it('pages through a folder and through a search', async () => {
  // 60 mails at 25 a page make 2.4, rounded up to 3 pages.
  expect(await search({}, 2)).toMatchObject({ currentPage: 2, totalPages: 3, totalItems: 60 });
  expect(names(await search({ types: 'projects_harbour' }))).toEqual(['Harbour survey']);
  // more than there were when the folders were read
  await arrive({ folder: 'Projects/Harbour', subject: 'Permit', count: 40 });
  // The folder now holds 1 + 40 = 41 mails, which need two pages. The number known from reading
  // the folders was 1 and would have given a single page.
  expect(await search({ types: 'projects_harbour' })).toMatchObject({ currentPage: 1, totalPages: 2 });

  // Quotes, an ampersand, an equals sign and a backslash each mean something in a search
  // expression or a query string. The mails are only found if all of them arrive as plain text.
  const searchCriteria = 'a "b" & c=\\';
  await arrive({ subject: searchCriteria, count: 105 });
  const counts = [];
  // Asking for page 1 twice has to give the same page again instead of moving on. The 105 matches
  // come as 100 and 5, so a text search does not keep to the 25 asked for.
  for (const pageNumber of [1, 1, 2]) counts.push((await search({ searchCriteria }, pageNumber)).results.length);
  expect(counts).toEqual([100, 100, 5]);
});

it('answers every failure, and reaches no other path', async () => {
  const id = await mailId('Floor plan');
  // The body is HTML, not JSON, so the connector has to make up the error's code from the status.
  await control('POST /rules', { path: `${graph}/me/messages/*`, status: 502, body: '<h1>Bad gateway</h1>' });
  expect(await ask('outlook:delete:message', id)).toMatchObject({ status: 502, error: { code: 502 } });
  expect(await ask('outlook:get:message', '../me')).toMatchObject({ status: 404 });
  // `encodeURIComponent` leaves dots as they are, and a URL parser shortens /me/messages/.. to
  // /me/. Such an id therefore has to be refused with 400 before it can address something else.
  expect(await ask('outlook:delete:message', '..')).toMatchObject({ error: { code: 400 } });
  // An empty list still has to call back, or whoever asked would wait for ever.
  expect(await ask('api:delete:outlook:messages', [])).toBeUndefined();
  // The first id does not exist, the second does. The failure is reported, yet the existing mail
  // is moved all the same, as the next check shows.
  expect(await ask('api:move:outlook:messages', ['gone', id], 'drafts')).toMatchObject({ status: 404 });
  expect(names(await search({ types: 'drafts' }))).toContain('Floor plan and price list');
  expect(await ask('outlook:accept:event:message', await mailId('plain note'))).toHaveProperty('error');

  // In a plain object this key reaches the prototype instead of an entry. The folder has to be
  // found, reported as existing and deleted like any other.
  const { id: folder } = await ask('outlook:create:folder', '__proto__');
  expect(await search({ types: '__proto__' })).toMatchObject({ totalItems: 0, results: [] });
  expect(await ask('outlook:create:folder', '__proto__')).toMatchObject({ error: { code: 'ErrorFolderExists' } });
  expect(await ask('outlook:delete:folder', folder)).toMatchObject({ status: 204 });

  // Dropped connections bring no status at all, and even then the search has to answer.
  await control('POST /rules', { path: `${graph}/me/mailFolders/*`, drop: true, times: 20 });
  expect(await search({})).toMatchObject({ responseStatus: { errorCode: 0 } });
});

it('sends mails, replies and drafts, but no draft whose last change was not saved', async () => {
  const toRecipients = [{ emailAddress: { name: 'Wanda', address: wanda } }];
  const mail = (subject: string) => ({ subject, body: { contentType: 'html', content: 'Hi' }, toRecipients });
  const reply = { guid: await mailId('Floor plan'), comment: 'Thanks', toRecipients };
  // The first event of each pair only creates a draft, the second sends at once. Sending answers
  // 202 with an empty body.
  for (const kind of ['reply', 'replyall', 'forward']) {
    expect(await ask(`outlook:create:${kind}:message`, reply)).toMatchObject({ isDraft: true });
    expect(await ask(`outlook:${kind}:message`, reply)).toMatchObject({ status: 202, data: '' });
  }
  await ask('outlook:send:mail', mail('Direct'));
  const { id: draft } = await ask('outlook:create:message', mail('Old'));
  // The rule holds for one request. The first attempt cannot save the new subject and must stop
  // with 500 before sending; the second saves it and sends.
  await control('POST /rules', { method: 'PATCH', path: `${graph}/*`, status: 500 });
  expect(await ask('outlook:send:draft:mail', { ...mail('New'), draft })).toMatchObject({ status: 500 });
  expect(await ask('outlook:send:draft:mail', { ...mail('New'), draft })).toMatchObject({ status: 202 });

  const answers = ['RE', 'RE', 'FW'].map((prefix) => `${prefix}: Floor plan and price list`);
  // Shows that the draft went out once, as 'New' and never as 'Old', and that the drafts created
  // along with the replies stayed unsent.
  expect(names({ results: (await mailbox(wanda)).mails })).toEqual([...answers, 'Direct', 'New']);
  expect((await mailbox('konrad@acme.example')).mails).toHaveLength(1);
});

it('deletes for good only inside the trash, and only after a question', async () => {
  // One folder lies inside the trash, while the other merely has the same words in its name. A
  // check that only looks for 'deleted items' somewhere in the path would take both for trash.
  await arrive({ folder: 'Deleted Items/Old' });
  await arrive({ folder: 'Not deleted items' });
  await ask('outlook:create:folder', 'Reads the tree again');
  // Puts the page into `folder` and reports which event answers the delete request first. Both
  // handlers are set before publishing. The one that is not used stays behind, but can only
  // resolve a promise that is already settled.
  const outcomeIn = (folder: string) =>
    page.evaluate((folder) => {
      const { vent, Globals } = (window as unknown as AppWindow).App;
      Globals.route = { ...Globals.route, folder };
      return new Promise((resolve) => {
        vent.once('outlook:move:message:to:delete', () => resolve('move'));
        vent.once('confirm:event', () => resolve('question'));
        vent.pub('outlook:delete:message:confirm', 'id');
      });
    }, folder);
  expect(await outcomeIn('not deleted items')).toBe('move');
  expect(await outcomeIn('deleted items_old')).toBe('question');
  const isRemoval = ({ method, path }: Seen) => method === 'DELETE' && path.startsWith(graph);
  // Neither outcome deletes anything by itself: one hands over to a move, the other waits for the
  // user's answer.
  expect((await control('GET /requests')).filter(isRemoval)).toEqual([]);
});

it('lists events and replies to invitations', async () => {
  // Without `types` the filter selects the past events. With 4 to a page, the 8 upcoming ones make
  // two pages.
  const events = (types?: string) => ask('api:search:outlook:calendar', { filter: { types }, page: 1, pageSize: 4 });
  const upcoming = await events('ou');
  expect(names(upcoming)).toEqual(['Call about the lease', 'Team breakfast', 'Budget meeting', 'Audit kick-off']);
  expect(upcoming).toMatchObject({ totalItems: 8, totalPages: 2 });
  expect(names(await events())).toEqual(['Tax workshop', 'Year-end review']);
  // `top` is the size of one request, not a limit on the result: all 8 upcoming and 2 past events
  // have to arrive, although each request brings 2.
  expect(await ask('outlook:get:calendar:view', { start: '2000-01-01', end: '2100-01-01', top: 2 })).toHaveLength(10);

  await ask('outlook:maybe:event:message', await mailId('Budget meeting'));
  // the mail has come with its event
  const isEventRead = ({ method, path }: Seen) => method === 'GET' && path.startsWith(`${graph}/me/events/`);
  expect((await control('GET /requests')).filter(isEventRead)).toEqual([]);
  await ask('outlook:decline:calendar:event', upcoming.results[3].id);
  const responseTo = async ({ id }: { id: string }) => (await ask('outlook:get:event', id)).responseStatus.response;
  const responses = await Promise.all(upcoming.results.map(responseTo));
  // `Promise.all` keeps the order of the events. The third was answered through its mail and the
  // fourth directly; the first two received no reply in this test.
  expect(responses).toEqual(['notResponded', 'accepted', 'tentativelyAccepted', 'declined']);

  const { start, end, organizer } = upcoming.results[3];
  // This organizer asks for no response, but accepting still has to be recorded with the event.
  // The times and the organizer are borrowed from an upcoming event.
  const event = { subject: 'Open day', start, end, organizer, responseRequested: false };
  const openDay = await control('POST /events', { provider: 'outlook', owner: professional, event });
  await ask('outlook:accept:calendar:event', openDay.id);
  expect(await responseTo(openDay)).toBe('accepted');
});

it('lists and downloads the files of OneDrive and SharePoint', async () => {
  const drive = await ask('api:search:outlook:drive', {});
  expect(names(drive)).toEqual(['To do.txt', 'Overview.txt', 'Lease.txt']);
  const library = async (types: string) => names(await ask('api:search:outlook:sharepoint', { filter: { types } }));
  expect(await library('a')).toEqual(['Handbook.txt', 'First quarter.txt', 'Letter.txt']);
  // '>' separates a library from a folder within it, so this lists only what lies in Reports.
  expect(await library('documents>reports')).toEqual(['First quarter.txt']);
  // Every plain object has an inherited `constructor`, so a careless lookup would find something.
  // An unknown library has to give an empty list.
  expect(await library('constructor')).toEqual([]);

  // The wait starts before the event is published and is awaited after it, so that a quick
  // download is not missed.
  const download = page.waitForEvent('download');
  await page.evaluate(
    (guid) => (window as unknown as AppWindow).App.vent.pub('download:outlook:file', { type: 'onedrive', guid }),
    drive.results[2].id,
  );
  expect((await download).suggestedFilename()).toBe('Lease.txt');

  // This error is turned into an empty list with a row of explanation, not passed on as a failure.
  await control('POST /rules', { path: `${graph}/me/drive/root/children`, errorCode: 'UnknownError' });
  expect(await ask('api:search:outlook:drive', {})).toMatchObject({ results: [], custom: [{ text: /no accounts/ }] });
});

it('attaches a OneDrive file to a message', async () => {
  const [{ id: guid, name, '@microsoft.graph.downloadUrl': url }] = (await ask('api:search:outlook:drive', {})).results;
  const messageGuid = await startMessage(page);
  // Listens before the events are published, as the request may follow at once. Its body must name
  // the message that was started above.
  const preCreate = page.waitForRequest('**/precreate');
  await publish(page, 'pre:add:base64:attachment', { guid, fileName: name });
  await publish(page, 'upload:basic:outlook:file', { guid, name, url, mime: 'text/plain' });
  expect((await preCreate).postDataJSON()).toMatchObject({ messageGuid });
  // Both events concern the same file, but there may be just one tile. 'To do.txt' and a line
  // break make 10 bytes, the size that the tile has to show.
  await expect.poll(() => tile(page, name).allTextContents()).toEqual([expect.stringMatching(/10 ?b/i)]);
});

it('searches a calendar by its name', async () => {
  const time = { dateTime: '2001-01-01T10:00:00', timeZone: 'UTC' };
  const event = { subject: 'Long ago', start: time, end: time };
  await control('POST /events', { provider: 'outlook', owner: professional, event });
  // Calls the controller directly and takes the answer from the bus, so the handler is registered
  // first. The calendar is given by its display name.
  const found = await page.evaluate<Json>(`new Promise((done) => {
    App.vent.once('api:search:outlook:calendar:complete', done);
    App.outlookController.searchOutlookCalendarBasic({ filter: { types: 'Calendar' } });
  })`);
  expect(names(found)).toContain('Long ago');
});

it('serves the remaining requests and direct calls', async () => {
  const mail = await mailId('Floor plan');
  const first = async (event: string, ...args: unknown[]): Promise<string> => (await ask(event, ...args)).value[0].id;
  // The awaits run one after another, and the ids are known before either table is built.
  const [user, file, event] = [
    await first('outlook:get:users'),
    await first('outlook:get:drive:root'),
    await first('outlook:get:events'),
  ];
  // `{ length: n }` compares only the number of entries. Skipping 55 of 60 mails leaves 5, and
  // skipping 9 of the 10 events leaves 1.
  const requests: Array<[event: string, args: unknown[], expected: object]> = [
    ['get:profile', [], { mail: professional }],
    ['get:folder', ['inbox'], { totalItemCount: 60 }],
    ['read:message', [mail], { isRead: true }],
    ['get:message:attachment', [mail, await first('outlook:get:message:attachment:list', mail)], { contentId: 'plan' }],
    ['get:event', [event], { subject: 'Year-end review' }],
    ['get:upcoming:calendar:view:two:week', [{ top: 1 }], { value: { length: 4 } }],
    ['get:calendar:events', [{ calendar: await first('outlook:get:calendars'), skip: 9 }], { value: { length: 1 } }],
    ['get:folders', [], { value: expect.arrayContaining([expect.objectContaining({ displayName: 'Projects' })]) }],
    ['get:folder:messages', [{ folder: 'inbox', skip: 55 }], { value: { length: 5 } }],
    ['get:upcoming:calendar:view', [{ top: 1 }], { value: { length: 1 } }],
    ['get:past:calendar:view', [{ top: 1 }], { value: [{ subject: 'Tax workshop' }] }],
    ['get:drive:folder', [file], { value: [] }],
    ['get:drive', [], { name: 'OneDrive' }],
    ['get:drive:item', [file], { name: 'To do.txt' }],
    ['get:drive:content', [file], { data: 'To do.txt\n' }],
    ['get:sites:root', [], { displayName: 'Acme Advisers' }],
    ['get:contacts', [], { value: { length: 4 } }],
    ['get:groups:members', [await first('outlook:get:groups')], { value: { length: 4 } }],
  ];
  // The requests run in the order of the table, and the name is passed along so that a failure can
  // be traced to its row.
  for (const [name, args, expected] of requests)
    expect(await ask(`outlook:${name}`, ...args), name).toMatchObject(expected);

  // Looks the method up by name and calls it without the controller as `this`, so these methods
  // have to work detached. The callback always comes last: with no arguments, it is the first
  // parameter.
  const call = (name: string, ...args: unknown[]) =>
    page.evaluate(
      ([name, args]) =>
        new Promise<Json>((done) =>
          Reflect.get((window as unknown as AppWindow).App.outlookController!, name)(...args, done),
        ),
      [name, args] as const,
    );
  const { id: library } = await call('getSiteDrive', 'root');
  // Skips the file 'Handbook.txt' and takes the folder 'Reports', whose content is listed in the
  // table below.
  const [, reports] = (await call('getSiteDriveChildren', library)).value;
  await control('POST /rules', { path: '/outside/graph/site/_api/web', body: { Title: 'Acme' } });
  // `deleteEvent` removes the event that the first table reads, so this table has to run second.
  // It is a past event, and the 8 upcoming ones remain.
  const calls: Array<[name: string, args: unknown[], expected: object]> = [
    ['getPhoto', [user], { status: 200, data: expect.stringMatching(/^blob:/) }],
    ['queryMessage', [mail, '/attachments'], { value: { length: 3 } }],
    ['deleteEvent', [event], { status: 204 }],
    ['getCalendarViewBeta', [], { value: { length: 8 } }],
    ['getPublicDrive', [library], { name: 'root' }],
    ['getSiteDriveChildren', [library], { value: { length: 2 } }],
    ['getPhotoMeta', [user], { '@odata.mediaContentType': 'image/png' }],
    ['getBufferAPI', [`${graph}/users/${encodeURIComponent(user)}/photo/$value`], { status: 200 }],
    ['getPublicDriveContent', [library], { error: { message: 'Only a file has content.' } }],
    ['getPublicDriveFolder', [library], { value: [{ name: 'Handbook.txt' }, { name: 'Reports' }] }],
    ['getSite', ['root'], { displayName: 'Acme Advisers' }],
    ['getSiteItems', ['root'], { value: [] }],
    ['getSiteDriveItemChildren', [library, reports.id], { value: [{ name: 'First quarter.txt' }] }],
    ['sharepointCall', ['/outside/graph', '/web'], { Title: 'Acme' }],
    ['getSiteDrives', ['root'], { value: { length: 2 } }],
  ];
  for (const [name, args, expected] of calls) expect(await call(name, ...args), name).toMatchObject(expected);

  // The photos arrive after the contacts, so the search is repeated until they are there. `in`
  // looks for the property itself: two of the four contacts must go without one.
  const hasPhotos = async () =>
    (await ask('api:search:outlook:contacts', {})).results.map((one: object) => 'photo' in one);
  await expect.poll(hasPhotos).toEqual([true, true, false, false]);
});
