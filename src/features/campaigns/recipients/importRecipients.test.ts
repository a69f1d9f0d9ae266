/*
 * Tests when an import starts its campaign, what still goes out at a sign-out, and which addresses
 * are kept for the next sign-in. Spies replace the service methods and answer at once, on demand
 * or not at all, while the import and the store run for real. Each case opens another campaign
 * first, so the import works on one that is not open.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { logoutSuccess, store } from '#app/store';
import type { Order } from '#app/unsavedWork';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { ServiceCampaign } from '#service/ServiceCampaign';
import { lastSaves, takeKeptWork } from '#service/session/keptWork';
import { labelOf, pageOwner } from '#service/session/pageOwner';
import type { Campaign } from '../store/Campaign';
import { resetCampaign } from '../store/campaignSlice';
import { importRecipients } from './importRecipients';

afterEach(() => {
  store.dispatch(logoutSuccess());
  vi.restoreAllMocks();
});

/**
 * Builds a mock service method that hands the answer to its callback at once. The cast to never
 * lets it fit the signature of each method it replaces.
 */
const answering = (answer: object) => ((_: unknown, callback: (answer: object) => void) => callback(answer)) as never;

const reading = (status: string) => answering({ results: [{ guid: 'a', status }] });

// The first status is passed in with the campaign, the second is read once the addresses are
// accepted. From 'InProgress' to 'Stopped' the user stopped it meanwhile, so nothing starts.
// 'Stopped' both times is no new stop, so the campaign starts for the added address.
it.each([
  ['starts', 'InProgress', 'InProgress', 1],
  ['does not start', 'InProgress', 'Stopped', 0],
  ['starts', 'Stopped', 'Stopped', 1],
  ['does not start', 'NotStarted', 'NotStarted', 0],
  ['starts', 'NotStarted', 'Completed', 1],
])('%s a campaign that is %s when the import begins, and %s when it ends', async (_, status, last, starts) => {
  const start = vi.spyOn(ServiceCampaign, 'startCampaign').mockImplementation(answering({}));
  vi.spyOn(ServiceCampaign, 'searchCampaignRecipients').mockImplementation(answering({ results: [] }));
  vi.spyOn(ServiceCampaign, 'getCampaign').mockImplementation(reading(last));
  vi.spyOn(ServiceCampaign, 'addCampaignRecipients').mockImplementation(answering({}));
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(answering({}));
  resetCampaign('another');
  await importRecipients({ guid: 'a', status } as Campaign, new Blob(['ann@x.example']));
  expect(start).toHaveBeenCalledTimes(starts);
});

// The expected calls begin with the batch under way at the sign-out. The first 'start' is for the
// 500 addresses accepted before; a second follows only if that batch is answered too. A campaign
// that was never started gets none.
it.each([
  ['answered in time', 'Completed', true, ['add 500', 'start', 'start']],
  ['answered in time, before the first start', 'NotStarted', true, ['add 500']],
  ['not answered', 'Completed', false, ['add 500', 'start']],
])(
  'starts the campaign for accepted addresses at a sign-out (next batch %s)',
  async (_, status, isInTime, expected) => {
    const sent: string[] = [];
    // Holds the callback of the latest batch, so that the test decides when, and whether, it is
    // answered.
    let answerBatch!: (answer: object) => void;
    vi.spyOn(ServiceCampaign, 'addCampaignRecipients').mockImplementation(({ emailAddresses }, callback) => {
      sent.push(`add ${emailAddresses.length}`);
      answerBatch = callback as never;
      return undefined;
    });
    vi.spyOn(ServiceCampaign, 'startCampaign').mockImplementation((_params, callback) => {
      sent.push('start');
      callback?.({}, {});
      return undefined;
    });
    vi.spyOn(ServiceCampaign, 'getCampaign').mockImplementation(reading(status));
    vi.spyOn(ServiceCampaign, 'searchCampaignRecipients').mockImplementation(answering({ results: [] }));
    vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(answering({}));
    resetCampaign('another');
    // These make three batches of 500: one accepted, one under way at the sign-out, and one that
    // must not be sent.
    const addresses = Array.from({ length: 1500 }, (_row, index) => `r${index}@x.example`);
    void importRecipients({ guid: 'a', status } as Campaign, new Blob([addresses.join('\n')]));
    await vi.waitFor(() => expect(sent).toHaveLength(1));
    answerBatch({});
    await vi.waitFor(() => expect(sent).toHaveLength(2));
    // Drops the first batch, which was answered before the sign-out.
    sent.shift();

    // Called while the second batch is unanswered, so the count of accepted addresses is still
    // 500.
    const saved = lastSaves();
    if (isInTime) {
      answerBatch({});
      await saved;
    }
    await vi.waitFor(() => expect(sent).toEqual(expected));
  },
);

// 600 addresses make batches of 500 and 100, so the unanswered second one is the last, and its
// addresses, from r500 on, are put in the order. With 1100 a third batch would follow, so the
// order carries none.
it.each([
  ['the last batch', 600, ['r500@x.example', 'r501@x.example']],
  ['an earlier batch', 1100, undefined],
])('leaves the addresses of %s to be looked up after the next sign-in', async (_, count, expected) => {
  pageOwner.emailAddress = 'ann@x.example';
  App.setPref({ lastUser: labelOf(pageOwner.emailAddress) });
  const add = vi.spyOn(ServiceCampaign, 'addCampaignRecipients');
  // The first batch is accepted. Later calls return without using their callback, so the import
  // stays waiting.
  add.mockImplementationOnce(answering({})).mockReturnValue(undefined);
  resetCampaign('another');
  const addresses = Array.from({ length: count }, (_row, index) => `r${index}@x.example`);
  // A guid of its own for each case lets the search below pick the right order among those kept.
  const guid = `import of ${count}`;
  void importRecipients({ guid, status: 'NotStarted' } as Campaign, new Blob([addresses.join('\n')]));
  await vi.waitFor(() => expect(add).toHaveBeenCalledTimes(2));
  void lastSaves();
  const order = (takeKeptWork('order') as Order[]).find((one) => one.guid === guid)!;
  expect(order.addresses?.slice(0, 2)).toEqual(expected);
});
