import { beforeEach, expect, it } from 'vitest';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { fakeFile, fakePortal, PETRA } from '../testing/fakePortal';
import { fileListRow } from './fileListRow';

const permissions = { isMessageTrackingEnabled: true };
const trackingSummary = { totalRecipients: 4, totalSeen: 3, totalPreviewed: 2, totalDownloaded: 1, totalPrinted: 0 };

beforeEach(() => fakePortal({ permissions, route: { module: 'f', folder: 'a' } }));

it('builds the row of a document without cutting the name in its record', () => {
  const record = Object.freeze(fakeFile({ type: 'ESignature', fileName: 'a.b.pdf', trackingSummary }));
  expect(fileListRow(record)).toMatchObject({
    guid: 'aa01',
    displayName: 'gustav',
    subject: 'a.b',
    fileType: 'pdf',
    size: '2 KB',
    previewedSummary: '2 of 4',
    downloadedPercentage: 25,
    printedSummary: '0 of 4',
    originalData: { fileName: 'a.b.pdf' },
    meta: { trackingSummaryCaption: '3 of 4', trackingSummaryPercentage: 75, isTrackingDisabled: false },
  });
});

it('names the recipients in the Sent folder', () => {
  fakePortal({ permissions, route: { module: 'f', folder: 's' } });
  const recipients = [{ email: 'k@acme.example', firstName: 'Konrad' }, { email: 'nameless@acme.example' }];
  expect(fileListRow(fakeFile({ recipients })).displayName).toBe('Konrad, nameless');
});

const tracked = { trackingEnabled: true };
const shared = { trackingEnabled: true, trackingShared: true };

it.each<[string, Partial<AttachmentRecord>, string | undefined, string]>([
  ['no recipients', { trackingSummary: { totalRecipients: 0 } }, '0 of 1', ''],
  ['shared tracking without a summary', { attachmentOptions: shared }, undefined, ''],
  ['own tracking without a summary', { attachmentOptions: tracked, uploadedBy: PETRA }, undefined, ''],
  ['tracking that is not shared', { attachmentOptions: tracked }, 'Disabled', 'tracking-disabled'],
  ['withdrawn access', { attachmentOptions: shared, hasAccess: false }, undefined, 'deleted'],
  ['an expired file', { attachmentOptions: shared, hasAccess: false, status: 'Expired' }, undefined, 'expired'],
  ['a confidential file', { attachmentOptions: { ...shared, fyeoType: 'AccountPassword' } }, undefined, 'fyeo'],
])('shows %s', (_, fields, caption, tileClass) => {
  const { meta } = fileListRow(fakeFile({ hasAccess: true, ...fields }));
  expect([meta.trackingSummaryCaption, meta.tileClass]).toEqual([caption, tileClass]);
});

it('hides the bar and the prints from a guest, and everything where the portal has no tracking', () => {
  fakePortal({ permissions, isGuest: true });
  const row = fileListRow(fakeFile({ trackingSummary }));
  expect(row).toMatchObject({ previewedSummary: '2 of 4', printedSummary: 'N/A', meta: { isTrackingDisabled: true } });
  expect(row.meta.trackingSummaryCaption).toBeUndefined();

  fakePortal({ permissions: { isMessageTrackingEnabled: false } });
  expect(fileListRow(fakeFile({ trackingSummary, attachmentOptions: shared })).previewedSummary).toBe('Disabled');
});
