import { afterEach, expect, it, vi } from 'vitest';
import { vent } from '#base/bus';
import { ServiceCampaign } from '#service/ServiceCampaign';
import type { Campaign } from '../store/Campaign';
import { resetCampaign } from '../store/campaignSlice';
import { importRecipients } from './importRecipients';

vi.mock('#view/leaving/guardUnload');

afterEach(() => vi.restoreAllMocks());

const answering = (answer: object) => ((_: unknown, callback: (answer: object) => void) => callback(answer)) as never;

it.each([
  ['starts', 'InProgress', undefined, 1],
  ['does not start', 'InProgress', 'Stopped', 0],
  ['starts', 'Stopped', 'Stopped', 1],
  ['does not start', 'NotStarted', undefined, 0],
])('%s a campaign that was %s, if meanwhile its status is announced as %s', async (_, status, announced, starts) => {
  const start = vi.spyOn(ServiceCampaign, 'startCampaign').mockImplementation(answering({}));
  vi.spyOn(ServiceCampaign, 'searchCampaignRecipients').mockImplementation(answering({ results: [] }));
  vi.spyOn(ServiceCampaign, 'getCampaign').mockImplementation(answering({ results: [] }));
  vi.spyOn(ServiceCampaign, 'addCampaignRecipients').mockImplementation((_params, callback) => {
    if (announced) vent.pub('campaign:status:change', 'A1', announced);
    callback?.({}, {});
    return undefined;
  });
  resetCampaign('another');
  await importRecipients({ guid: 'a-1', status } as Campaign, new Blob(['ann@x.example']));
  expect(start).toHaveBeenCalledTimes(starts);
});
