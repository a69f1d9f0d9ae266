/*
 * Checks what a user is told about orders whose outcome the page did not learn. Each test names
 * the page's owner, stores an order with `keepWork`, replaces the service look-ups with fixed
 * answers, runs `tellLostOrders` and compares the texts published on 'alert:event'. The cases
 * separate three outcomes: carried out, so nothing is said; known not to be done; and unknown,
 * which is worded as "may have". The last two tests cover several pages working on the same kept
 * orders.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import type { Order } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { ServiceCampaign } from '#service/ServiceCampaign';
import { dropKeptWork, keepWork } from '#service/session/keptWork';
import { labelOf, pageOwner } from '#service/session/pageOwner';
import { pageName } from '#service/session/presence';
import { failure } from '#service/transport/answer';
import { tellLostOrders } from './lostOrders';

const context = {};

afterEach(() => {
  vent.destroy(context);
  vi.restoreAllMocks();
  // Restoring mocks does not bring back a stubbed global, and the last test replaces `navigator`.
  vi.unstubAllGlobals();
  pageOwner.emailAddress = undefined;
});

const start: Order = { kind: 'campaign', guid: 'a', name: 'Spring' };
const importOf = (...addresses: string[]): Order => ({ ...start, kind: 'recipients', addresses });

const answering = (answer: object) => ((_: unknown, done: (answer: object) => void) => void done(answer)) as never;

// The status serves both as that of the campaign and as that of the attachment, whichever the
// order's kind looks up. An import is silent only if the campaign has not started and each address
// is found: Ann and Bob are, Eve is not. An import without a list of addresses cannot be compared
// and is told.
it.each<[Order, string, boolean]>([
  [start, 'NotStarted', true],
  [start, 'InProgress', false],
  // it had run before, and Bob was still to get the message
  [start, 'Completed', true],
  [importOf('ann@x.example', 'bob@x.example'), 'NotStarted', false],
  [importOf('bob@x.example', 'eve@x.example'), 'NotStarted', true],
  [importOf('ann@x.example', 'bob@x.example'), 'Completed', true],
  [{ ...start, kind: 'recipients' }, 'NotStarted', true],
  [{ kind: 'upload', guid: 'a', name: 'Clocks.pdf' }, 'Uploading', true],
  [{ kind: 'upload', guid: 'a', name: 'Clocks.pdf' }, 'Completed', false],
])('tells of %o only if it was not carried out after all: %s', async (order, status, isTold) => {
  vi.spyOn(ServiceCampaign, 'getCampaign').mockImplementation(answering({ results: [{ status }] }));
  // Only Ann has a `messageGuid`, so Bob is on the list without a message. His capital letter
  // shows that addresses are compared without regard to case.
  const results = [{ email: 'ann@x.example', messageGuid: 'b' }, { email: 'Bob@x.example' }];
  vi.spyOn(ServiceCampaign, 'searchCampaignRecipients').mockImplementation(answering({ results }));
  const attachments = [{ fileName: 'Clocks.pdf', status }];
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(answering({ status: 'Active', attachments }));
  const alerts: unknown[] = [];
  vent.on('alert:event', ({ text }) => alerts.push(text), context);
  pageOwner.emailAddress = 'ann@x.example';
  App.setPref({ lastUser: labelOf(pageOwner.emailAddress) });
  keepWork('1', order, 'order');
  await tellLostOrders();
  expect(alerts).toEqual(isTold ? [expect.stringContaining(order.name!)] : []);
});

// Comparing the whole first line proves that neither "Spring" nor "Clocks.pdf" appears in it. Only
// the campaign, whose status is still 'NotStarted', gets a definite statement; the import and the
// upload stay at "may have been".
it.each<[Order, string]>([
  [start, 'The campaign was not started.'],
  [importOf('ann@x.example'), 'The recipients may have been added to the campaign.'],
  [{ kind: 'upload', guid: 'a', name: 'Clocks.pdf' }, 'The file may have been uploaded.'],
])('names nothing, and claims only what is known, if somebody else has signed in since: %o', async (order, text) => {
  vi.spyOn(ServiceCampaign, 'getCampaign').mockImplementation(answering({ results: [{ status: 'NotStarted' }] }));
  vi.spyOn(ServiceCampaign, 'searchCampaignRecipients').mockImplementation(answering({ results: [] }));
  const alerts: Array<string | undefined> = [];
  vent.on('alert:event', (alert) => alerts.push(alert.text?.split('\n')[0]), context);
  pageOwner.emailAddress = 'ann@x.example';
  App.setPref({ lastUser: labelOf(pageOwner.emailAddress) });
  keepWork('1', order, 'order');
  // Plays the sign-in of another person between the loss of the order and the telling.
  dropKeptWork('eve@x.example');
  await tellLostOrders();
  expect(alerts).toEqual([text]);
});

it.each<[Order, string]>([
  [{ kind: 'message', guid: 'a', name: 'Clocks' }, 'may have been sent'],
  [{ kind: 'upload', guid: 'a', name: 'Clocks.pdf' }, 'may have been uploaded'],
  [{ kind: 'signature', guid: 'a', name: 'Clocks.pdf' }, 'may have'],
  [start, 'may have been started'],
])('does not take a refused look-up for "not done": %o', async (order, text) => {
  // Each look-up fails here, so the status stays unknown. An alert must still come, and it must
  // leave open whether the order was carried out.
  const refusal = answering(failure('12', 'error'));
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(refusal);
  vi.spyOn(ServiceAttachment, 'getSignatures').mockImplementation(refusal);
  vi.spyOn(ServiceCampaign, 'getCampaign').mockImplementation(refusal);
  vi.spyOn(ServiceCampaign, 'searchCampaignRecipients').mockImplementation(refusal);
  const alerts: Array<string | undefined> = [];
  vent.on('alert:event', (alert) => alerts.push(alert.text), context);
  pageOwner.emailAddress = 'ann@x.example';
  App.setPref({ lastUser: labelOf(pageOwner.emailAddress) });
  keepWork('1', order, 'order');
  await tellLostOrders();
  expect(alerts).toEqual([expect.stringContaining(text)]);
});

it('keeps the orders until they are told, and tells them on one tab only', async () => {
  const done: Array<(answer: object) => void> = [];
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(
    ((_: unknown, callback: (typeof done)[0]) => void done.push(callback)) as never,
  );
  const alerts: unknown[] = [];
  vent.on('alert:event', ({ text }) => alerts.push(text), context);
  pageOwner.emailAddress = 'ann@x.example';
  App.setPref({ lastUser: labelOf(pageOwner.emailAddress) });
  keepWork('1', { kind: 'message', guid: 'a', name: 'Clocks' } satisfies Order, 'order');
  // Two runs at the same time play two tabs that find the same kept order.
  const tabs = [tellLostOrders(), tellLostOrders()];
  // Both look-ups must be pending before either is answered. Otherwise the first run could finish
  // and clear the order before the second had seen it, and the single alert would prove nothing.
  await vi.waitFor(() => expect(done).toHaveLength(2));
  for (const answer of done) answer({ status: 'Draft' });
  await Promise.all(tabs);
  expect(alerts).toEqual([expect.stringContaining('Clocks')]);
});

it('leaves the orders of a hidden page to that page while it is open', async () => {
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(answering({ status: 'Draft' }));
  const alerts: unknown[] = [];
  vent.on('alert:event', ({ text }) => alerts.push(text), context);
  pageOwner.emailAddress = 'ann@x.example';
  App.setPref({ lastUser: labelOf(pageOwner.emailAddress) });
  // A held lock with the name of a page marks that page as open. The stub returns this same array
  // with each query, so removing the entry below is enough to make the page count as closed.
  const held = [{ name: pageName }];
  vi.stubGlobal('navigator', { locks: { query: async () => ({ held }) } });
  keepWork('1', { kind: 'message', guid: 'a', name: 'Clocks' } satisfies Order, 'order');
  await tellLostOrders();
  expect(alerts).toEqual([]);
  held.pop();
  // The alert now shows that the first run left the order in place instead of discarding it.
  await tellLostOrders();
  expect(alerts).toEqual([expect.stringContaining('Clocks')]);
});
