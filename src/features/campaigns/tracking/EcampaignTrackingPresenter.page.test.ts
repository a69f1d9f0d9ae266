import { afterEach, expect, it, vi } from 'vitest';
import { store } from '#app/store';
import { ServiceCampaign } from '#service/ServiceCampaign';
import { ServiceTracking } from '#service/ServiceTracking';
import type { Campaign } from '../store/Campaign';
import { resetCampaign } from '../store/campaignSlice';
import { EcampaignTrackingPresenter } from './EcampaignTrackingPresenter';

const root = document.createElement('div');
let panel: EcampaignTrackingPresenter;

afterEach(() => {
  panel.destroy();
  vi.restoreAllMocks();
});

it("keeps a file's own counts on a refresh, and reads all figures after an import", async () => {
  const summary = vi.spyOn(ServiceCampaign, 'getCampaignTrackingSummary').mockImplementation((_, callback) => {
    callback?.({ messageTrackingSummary: {}, attachmentTrackingSummaries: [] } as never, {});
    return undefined;
  });
  vi.spyOn(ServiceTracking, 'searchAttachmentTracking').mockImplementation((_, callback) => {
    callback?.({ totalItems: 3 } as never, {});
    return undefined;
  });
  resetCampaign('c');
  const campaign = {
    status: 'Completed',
    totalRecipients: 40,
    message: { guid: 't', attachments: [{ guid: 'f', type: 'Normal', fileName: 'Terms.pdf' }] },
    templateAttachmentGroups: [{ templateAttachmentGuid: 'f', attachmentGroupGuid: 'g' }],
  } as Partial<Campaign>;
  store.dispatch({ type: 'GET_CAMPAIGN', guid: 'c', campaign });
  panel = new EcampaignTrackingPresenter(root);
  const figures = () => [...root.querySelectorAll('.bottom')].map((one) => one.textContent);

  root.querySelector<HTMLElement>('.panel:last-of-type .panel-header button')!.click();
  await expect.poll(figures).toEqual(['3 / 40', '3 / 40', '3 / 40']);
  await panel.getCampaignTrackingData();
  expect(figures()).toHaveLength(3);
  expect(summary).toHaveBeenCalledTimes(2);

  store.dispatch({ type: 'ADD_CAMPAIGN_RECIPIENTS', guid: 'c', count: 2, isSent: true });
  expect(summary).toHaveBeenCalledTimes(3);
});
