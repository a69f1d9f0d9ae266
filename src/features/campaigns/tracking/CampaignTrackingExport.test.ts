import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { json, stubFetch } from '#service/testing/stubFetch';
import { failure } from '#service/transport/answer';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { createCsvDownload } from '#view/createCsvDownload';
import type { Campaign } from '../store/Campaign';
import { CampaignTrackingExport } from './CampaignTrackingExport';

vi.mock('#view/createCsvDownload');

const onAlert = vi.fn();

beforeEach(() => {
  Object.assign(MessagingAPI, { ssoUrl: 'https://directory.example', vpsUrl: 'https://portal.example' });
  vent.on('alert:event', onAlert, onAlert);
});

afterEach(() => {
  vent.destroy(onAlert);
  vi.unstubAllGlobals();
  vi.clearAllMocks();
});

it.each([
  ['is empty', json({ results: [], totalPages: 2 }), () => Locale.ECAMPAIGN.NO_DATA_FOR_EXPORT],
  ['finds nothing', json(failure('910', 'None'), 400), () => Locale.ECAMPAIGN.NO_DATA_FOR_EXPORT],
  ['is refused', json(failure('1', 'Not today'), 400), () => 'Not today'],
])('writes no incomplete file if a later page %s', async (_, secondPage, text) => {
  const responses = [
    json({ results: [{ email: 'ada@example.com', status: 'MessageSent' }], totalPages: 2 }),
    secondPage,
  ];
  stubFetch(() => responses.shift()!);
  await CampaignTrackingExport.onExportClicked({ guid: '7' } as Campaign, { type: 'MessageSent' });
  expect(createCsvDownload).not.toHaveBeenCalled();
  expect(onAlert).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ text: text() }));
});
