/*
 * Runs `openFile` in a real page with a faked service and checks what the user would notice, in
 * order. Listeners turn alerts, questions and preview requests into lines of `told`, and the
 * replaced download call adds its own. A question is rendered into `popup`, filled with `typed`
 * and confirmed on the spot, so a whole password dialogue is over when `openFile` returns. A case
 * must therefore set `typed`, `trackingSummary` and the permissions before that call.
 */
import { render } from 'lit-html';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App, provide } from '#app/App';
import type { AlertOptions } from '#app/alert';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import type { PlatformInfo } from '#app/platform/PlatformInfo';
import { vent } from '#base/bus';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { pageOwner } from '#service/session/pageOwner';
import { openFile } from './openFile';

/**
 * The uploader is not the page's owner set in `beforeEach`, which is why the deleted variant is
 * refused.
 */
const file: AttachmentRecord = {
  guid: 'a',
  fileName: 'Offer.pdf',
  fileSize: 1000,
  type: 'Normal',
  status: 'Completed',
  uploadDate: '',
  uploadedBy: 'gustav@acme.example',
  canPreview: true,
};
/**
 * The record counts one signature of two. The service can report a newer count through
 * `trackingSummary`: with two of two, the download starts without a question.
 */
const document = { ...file, type: 'ESignature', trackingSummary: { totalEsigned: 1, totalESignaturesRequired: 2 } };
const ears = {};
const popup = window.document.createElement('div');
let told: string[];
/** What the user enters in the password prompt before confirming. */
let typed: string;
/** The signature progress that the fake service reports. */
let trackingSummary: object;

beforeEach(() => {
  told = [];
  typed = '2468';
  window.document.body.append(popup);
  pageOwner.emailAddress = 'petra@acme.example';
  // New objects for each test, because the second table changes the permissions in place.
  provide({
    platformInfo: { isMobile: false } as PlatformInfo,
    portalPermissionsManager: {
      isAttachmentPreviewEnabled: true,
      isAllowDownloadOnFYEOEnabled: true,
    } as PortalPermissionsManager,
  });
  // No action is set, so `showFile` publishes its request at once instead of leaving a draft
  // first.
  App.Globals.route = { module: 'm', folder: 'am' };
  vent.on('alert:event', ({ title, text }: AlertOptions) => told.push(`alert: ${title ?? text}`), ears);
  vent.on(
    'view:attachment',
    ({ fyeoPassword, esign, signed, viewer }) => {
      const role = esign ? 'signer' : signed ? 'signed' : viewer ? 'viewer' : 'reader';
      // Without a password the text would end in a space, which `trim` removes.
      told.push(`show to ${role} ${fyeoPassword}`.trim());
    },
    ears,
  );
  vent.on(
    'confirm:event',
    ({ title, message, callback }) => {
      // The question about missing signatures has a blank title, so its line is just "ask: ". A
      // missing title would read "ask: undefined".
      told.push(`ask: ${title?.trim()}`);
      render(message, popup);
      const field = popup.querySelector('input');
      // Only a question that has a field is filled in. Others are simply confirmed.
      if (field) field.value = typed;
      callback?.(true);
    },
    ears,
  );
  // An empty password leaves "download", whereas an undefined one would show up as "download
  // undefined".
  const download = ({ password }: { password?: string }) => void told.push(`download ${password}`.trim());
  vi.spyOn(ServiceAttachment, 'createAttachmentDownloadToken').mockImplementation(download as never);
  vi.spyOn(ServiceAttachment, 'getAttachmentDetails').mockImplementation(((
    _: unknown,
    done: (answer: object) => void,
  ) => done({ trackingSummary })) as never);
});

afterEach(() => {
  // Listeners left over from an earlier test would write their lines into the current `told` as
  // well.
  vent.destroy(ears);
  vi.restoreAllMocks();
  popup.remove();
  pageOwner.emailAddress = undefined;
});

const fyeo = { attachmentOptions: { fyeoType: 'UniquePassword' as const } };
const pin = 'ask: This file has been marked as For Your Eyes Only (FYEO)';

it.each<[string, AttachmentRecord, string[]]>([
  ['a file', file, ['show to reader']],
  ['a file that has no preview', { ...file, canPreview: false }, ['download']],
  ['a protected file', { ...file, ...fyeo }, [pin, 'show to reader 2468']],
  ['what somebody else deleted', { ...file, status: 'Deleted' }, ['alert: Secure file']],
  ['a document to sign', { ...document, eSignatureRequired: true }, ['show to signer']],
  ['a signed document', { ...document, dateSigned: '2026-03-05' }, ['show to signed']],
  ['a document for others to sign', document, ['show to viewer']],
])('opens the preview when possible: %s', (_, clicked, expected) => {
  openFile(clicked);
  expect(told).toEqual(expected);
});

const incomplete = { totalEsigned: 1, totalESignaturesRequired: 2 };

it.each<[string, AttachmentRecord, string, boolean, object, string[]]>([
  ['a file', file, '', true, {}, ['download']],
  ['a protected file', { ...file, ...fyeo }, '2468', true, {}, [pin, 'download 2468']],
  ['no protected file without its PIN', { ...file, ...fyeo }, '', true, {}, [pin, 'alert: FYEO PIN required']],
  [
    'no protected file where that is forbidden',
    { ...file, ...fyeo },
    '2468',
    false,
    {},
    ['alert: For Your Eyes Only (FYEO)'],
  ],
  [
    'a document that all have signed by now',
    document,
    '',
    true,
    { totalEsigned: 2, totalESignaturesRequired: 2 },
    ['download'],
  ],
  ['an unfinished document after a question', document, '', true, incomplete, ['ask: ', 'download']],
])(
  'downloads when no preview is available: %s',
  (_, clicked, password, isAllowDownloadOnFYEOEnabled, summary, expected) => {
    typed = password;
    trackingSummary = summary;
    // With the preview switched off, `openFile` takes its download branch even for files that
    // could be previewed.
    Object.assign(App.portalPermissionsManager, { isAllowDownloadOnFYEOEnabled, isAttachmentPreviewEnabled: false });
    openFile(clicked);
    expect(told).toEqual(expected);
  },
);
