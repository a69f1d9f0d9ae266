/*
 * Tests how the store actions deal with answers that come late, are incomplete or report a
 * failure. Spies on the services call back with fixed answers, and the results are read from the
 * open campaign in the store. Several cases change the campaign between a request and its answer,
 * to show that an outdated answer does not overwrite newer state. One case goes through the event
 * bus instead, and checks the way out of a campaign that could not be read.
 */
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { store } from '#app/store';
import { recordEvents } from '#app/testing/recordEvents';
import { vent } from '#base/bus';
import { ServiceCampaign } from '#service/ServiceCampaign';
import { ServiceTracking } from '#service/ServiceTracking';
import { failure } from '#service/transport/answer';
import { startCampaigns } from '../index';
import {
  getAttachmentTrackingSummary,
  getCampaignRecipients,
  getCampaignStatus,
  getTrackingSummary,
  removeCampaignRecipients,
} from './campaignActions';
import { openCampaign, resetCampaign } from './campaignSlice';
import { trackedTypesOf } from './trackingCounts';

afterEach(() => vi.restoreAllMocks());

const answerSummary = () =>
  vi.spyOn(ServiceCampaign, 'getCampaignTrackingSummary').mockImplementation((_, callback) => {
    callback?.({ messageTrackingSummary: { totalSent: 10, totalFailed: 1, totalRetrieved: 4 } } as never, {});
    return undefined;
  });

// Of the three totals, 10 sent becomes MessageSent and 4 retrieved becomes MessageReviewed, while
// the failed one has no counterpart. The guids 'a-1' and 'A1' count as the same campaign.
it('keeps the known fields of a summary, and ignores a late one of the campaign before', async () => {
  answerSummary();
  resetCampaign('a-1');
  await getTrackingSummary('A1');
  expect(openCampaign().tracking).toEqual({ messageTracking: { MessageSent: 10, MessageReviewed: 4 } });

  // The promise is awaited only after the other campaign is opened, so the summary of 'a-1' has to
  // be dropped and the tracking stays empty.
  const late = getTrackingSummary('a-1');
  resetCampaign('b-2');
  await late;
  expect(openCampaign().tracking).toEqual({});
});

// One search is sent for each event type tracked for the message type, hence 3 or 6.
it.each([
  ['Normal', 3],
  ['ESignature', 6],
])('counts a group of type %s with %i searches, beside the groups counted before', async (type, searches) => {
  const search = vi.spyOn(ServiceTracking, 'searchAttachmentTracking').mockImplementation((params, callback) => {
    // Only the search for prints finds something. The others fail with 'No records', which has to
    // count as 0, not as an unknown number.
    const isPrinted = params?.filter?.types?.[0] === 'AttachmentPrinted';
    callback?.(isPrinted ? ({ totalItems: 7 } as never) : failure('910', 'No records'), {});
    return undefined;
  });
  resetCampaign('a');
  // Puts in a group beforehand, so that the last check shows the new one being added beside it,
  // not replacing it.
  store.dispatch({ type: 'GET_CAMPAIGN_TRACKING_SUMMARY', guid: 'a', tracking: { attachmentTracking: { known: {} } } });
  await getAttachmentTrackingSummary('a', 'group', trackedTypesOf({ type }));
  expect(search).toHaveBeenCalledTimes(searches);
  expect(openCampaign().tracking.attachmentTracking).toMatchObject({
    known: {},
    group: { AttachmentPrinted: 7, AttachmentDownloaded: 0 },
  });
});

it('leaves a campaign that could not be read, also if Escape closes the alert', () => {
  // startCampaigns() returns its own clean-up, which runs when this test ends, also if it fails.
  onTestFinished(startCampaigns());
  const take = recordEvents('alert:event', 'app:clean:route');
  vent.pub('show:problem:alert', '');
  const [[, alert]] = take() as [[string, { escapecallback(): void }]];
  alert.escapecallback();
  // take() returns the events since its last call, so the alert read above is no longer among
  // them.
  expect(take()).toEqual([['app:clean:route']]);
});

// The first two rows show that a fresh 'InProgress' replaces a known 'Paused' or 'Stopped'. In the
// third the status changes to 'Stopped' during the read, so the answer is outdated and 'Stopped'
// stays.
it.each([
  ['Paused', undefined, 'InProgress'],
  ['Stopped', undefined, 'InProgress'],
  ['InProgress', 'Stopped', 'Stopped'],
])('takes a status read while the campaign is %s, then %s, as %s', async (known, meanwhile, shown) => {
  resetCampaign('a');
  store.dispatch({ type: 'GET_CAMPAIGN_STATUS', guid: 'a', status: known });
  vi.spyOn(ServiceCampaign, 'getCampaign').mockImplementation((_, callback) => {
    // Dispatched before the callback, so the change falls between the request and its answer.
    if (meanwhile) store.dispatch({ type: 'GET_CAMPAIGN_STATUS', guid: 'a', status: meanwhile });
    callback?.({ results: [{ guid: 'a', status: 'InProgress' }] } as never, {});
    return undefined;
  });
  await getCampaignStatus('a');
  expect(openCampaign().status).toBe(shown);
});

it.each([
  ['the recipients are deleted', 1, () => removeCampaignRecipients('a', { recallMessagesSent: false }), []],
  ['the campaign is opened again', 2, () => resetCampaign('a'), []],
  ['the list is read again', 1, () => getCampaignRecipients('a'), [{ email: 'new' }]],
])('drops a late page of recipients if meanwhile %s (page %i)', async (_, page, change, expected) => {
  // Collects the callbacks instead of calling them: the first belongs to the late page, the second
  // to the newer read, which only the last case sends.
  const answers: Array<(answer: object) => void> = [];
  vi.spyOn(ServiceCampaign, 'searchCampaignRecipients').mockImplementation((_params, callback) => {
    answers.push(callback as never);
    return undefined;
  });
  vi.spyOn(ServiceCampaign, 'removeCampaignRecipients').mockImplementation((_params, callback) => {
    callback?.({}, {});
    return undefined;
  });
  resetCampaign('a');
  const late = getCampaignRecipients('a', page);
  // The change begins while the first page is unanswered. It may return a promise or nothing, and
  // await takes both.
  const changed = change();
  answers[1]?.({ results: [{ email: 'new' }], totalItems: 1 });
  await changed;
  // The older request is answered last. Its 101 items must not show up: the total has to stay 0,
  // or 1 after the newer read.
  answers[0]!({ results: [{ email: 'old' }], totalItems: 101 });
  await late;
  expect(openCampaign()).toMatchObject({ recipients: expected, totalRecipients: expected.length });
});
