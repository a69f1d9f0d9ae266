/*
 * Publishes request events on the bus and checks the completion events with which mock mode
 * answers them. The responders listen on the shared bus, so mock mode starts before each test and
 * stops after it. `request` ties a published event to its completion and hands both arguments, the
 * response and the echoed request, to the test. The last two tests cover what lies outside that
 * path: calls that go straight to the transport, and preferences read from the cached settings.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { type EventName, vent } from '#base/bus';
import { K7Service } from '#service/k7/K7Service';
import type { MessageListItem } from '#service/messages/MessageRecord';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { Data } from '#service/user/userSettings';
import { sampleFiles, sampleUser } from './samples';
import { startMockMode } from './startMockMode';

let stop: () => void;

beforeEach(() => {
  stop = startMockMode();
});

afterEach(() => {
  stop();
  vi.unstubAllGlobals();
});

/** Publishes a request and resolves with the arguments of its completion event. */
function request<T>(event: string, ...args: unknown[]): Promise<[T, unknown]> {
  // Listening starts before publishing, so that even an immediate completion would be caught. The
  // name is built by appending ":complete", which does not fit 'app:initlogin', whose completion
  // is named differently.
  return new Promise((resolve) => {
    vent.once(`${event}:complete` as EventName, ((...completion: [T, unknown]) => resolve(completion)) as () => void);
    vent.pub(event as EventName, ...(args as []));
  });
}

it.each([
  ['api:search:messages', 25, { trackingSummary: { totalRecipients: 10 } }],
  ['api:search:o365', 25, { sender: { firstName: expect.any(String) } }],
  ['api:search:tracking:user', 25, { actorUserEmail: expect.stringMatching(/^\w+\.\w+@sample\.example$/) }],
  ['api:search:attachments', 25, { fileSize: expect.any(Number) }],
  ['api:search:esignatures', 10, { type: 'ESignature', uploadDate: '12/22/2015 12:23 PM' }],
  ['api:get:user:contacts', 25, { userGroupName: expect.stringMatching(/^(Guest|Professional)$/) }],
  ['api:search:ecampaigns', 25, { status: 'running' }],
])('completes %s with %i distinct records and the request', async (event, count, record) => {
  const params = { page: 1 };
  const [{ results }, echo] = await request<{ results: Array<{ guid: string }> }>(event, params);
  // The request object itself comes back, not a copy.
  expect(echo).toBe(params);
  // Matching against an array also checks its length, so this proves the count as well as the
  // fields of each record.
  expect(results).toMatchObject(Array(count).fill(record));
  expect(new Set(results.map(({ guid }) => guid)).size).toBe(count);
  // An "@" before a capital would be a keyword that was not filled in, and a "|" a field name
  // whose range was not read. The sample addresses are in lower case and so do not match.
  expect(JSON.stringify(results)).not.toMatch(/@[A-Z]|\|/);
});

it('attaches the first sample files, at most seven', async () => {
  const [{ results }] = await request<{ results: MessageListItem[] }>('api:search:messages', {});
  const firstSeven = sampleFiles.slice(0, 7).map(({ fileName }) => ({ fileName }));
  for (const { attachments } of results) {
    // The number of attachments is random, so the expected list is cut to the length received.
    expect(attachments).toMatchObject(firstSeven.slice(0, attachments.length));
    // "253KB" becomes 253 * 1024 = 259072 bytes. A message without attachments gives undefined.
    expect(attachments[0]?.fileSize).toBeOneOf([253 * 1024, undefined]);
  }
});

it('sends folders and files as plain lists', async () => {
  const [folders] = await request<Array<{ name: string }>>('api:get:folder:list');
  expect(folders.map(({ name }) => name)).toEqual(['Inbox', 'Sent', 'Drafts', 'Trash']);
  const [files] = await request<object[]>('get:message:list:item:attamchment:list');
  expect(files).toHaveLength(5);
  expect(files[0]).toMatchObject({ name: 'Employee List.pdf', size: '253KB' });
});

it('never calls a callback', async () => {
  const callback = vi.fn();
  // The callback is a function and not an object, so the completion carries an empty object in its
  // place.
  expect(await request('api:get:user:settings', callback)).toEqual([sampleUser, {}]);
  expect(callback).not.toHaveBeenCalled();
});

it('neither sends nor completes a request that bypasses the bus', async () => {
  const fetch = vi.fn().mockRejectedValue(new Error('offline'));
  vi.stubGlobal('fetch', fetch);
  K7Service.updateAPIUrl('https://acme.example/services/api.aspx');
  const responses = [MessagingAPI.request({ path: '/labels' }).answer, K7Service.addAttachments('guid', []).reply];
  // The timer fires only after pending microtasks have run, so a response that had settled by then
  // would win the race.
  expect(await Promise.race([...responses, new Promise((done) => setTimeout(done, 0, 'pending'))])).toBe('pending');
  expect(fetch).not.toHaveBeenCalled();
});

it('reads the preference record from the cached user settings', () => {
  expect(App.getServiceDataSetting?.('firstName')).toBeUndefined();
  Data.settings = { ...sampleUser, inAppNotificationEvents: ['MessageSent'] };
  expect(App.getServiceDataSetting?.('firstName')).toBe('Sam');
  // `toEqual` ignores fields that are undefined, so `pushNotificationEvents`, which the settings
  // lack, need not be listed.
  expect(App.getPreferences()).toEqual({
    emailAddress: sampleUser.emailAddress,
    inAppNotificationEvents: ['MessageSent'],
  });
});
