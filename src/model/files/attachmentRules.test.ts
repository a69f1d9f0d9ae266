/*
 * Checks the rules for download, expiry, preview size, signing and design. Several answers depend
 * on the portal, the platform or the browser, so each test starts from a default portal, and a
 * stubbed navigator is removed afterwards, lest it decide the limits in a later test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { fakeFile, fakePortal, PETRA } from '../testing/fakePortal';
import {
  hasDownloadAccess,
  isAttachmentExpired,
  isESignableFile,
  isOversizedAttachment,
  supportsDesignMode,
} from './attachmentRules';
import { formatAttachment } from './UIAttachment';

beforeEach(() => fakePortal());
afterEach(() => vi.unstubAllGlobals());

// A missing access flag counts as access only for a completed file. The recalled file passes
// although its flag is false, because the uploader's address is the user's own.
it.each<[string, Partial<AttachmentRecord>, boolean]>([
  ['a complete file without an access flag', {}, true],
  ['a file whose access was withdrawn', { hasAccess: false }, false],
  ['an upload that the service grants', { status: 'Uploading', hasAccess: true }, true],
  ['an upload without an access flag', { status: 'Uploading' }, false],
  ["somebody else's expired file", { status: 'Expired' }, false],
  ["the user's own recalled file", { status: 'Recalled', hasAccess: false, uploadedBy: PETRA }, true],
])('decides on the download of %s', (_, fields, expected) => {
  expect(hasDownloadAccess(formatAttachment({ attachment: fakeFile(fields) }))).toBe(expected);
});

it.each([
  [{ status: 'expired' }, true],
  [{ status: 'completed', expiryDate: '2020-01-01' }, true],
  [{ status: 'completed', expiryDate: '2099-01-01' }, false],
  [{ status: 'completed' }, false],
])('counts %o as expired: %s', (file, expected) => {
  expect(isAttachmentExpired(file)).toBe(expected);
});

const iPhone = { isMobile: true, isIOS: true };

// The type outranks the name: "a.png" is held to the PDF limit once it is a document. A picture of
// 10,000,000 bytes raises the alert on an iPhone but not on Android.
it.each([
  ['a picture on an iPhone', iPhone, '', { fileName: 'a.png' }, 6_291_402],
  ['a picture on Android', { isMobile: true }, '', { fileName: 'a.png' }, 10_485_670],
  ['a PDF on a phone', iPhone, '', { fileName: 'a.PDF' }, 15_728_505],
  ['a document on a phone', iPhone, '', { fileName: 'a.png', type: 'esignature' }, 15_728_505],
  ['any file in Firefox', {}, 'Mozilla/5.0 Gecko/20100101 Firefox/128.0', {}, 20_971_340],
])('limits the preview of %s', (_, platform, userAgent, fields, limit) => {
  fakePortal({ platform });
  vi.stubGlobal('navigator', { userAgent });
  // The limit itself still passes; one byte more raises the alert.
  expect(isOversizedAttachment(fakeFile({ ...fields, fileSize: limit }))).toBeUndefined();
  expect(isOversizedAttachment(fakeFile({ ...fields, fileSize: limit + 1 }))).toBeDefined();
});

it('sets no limit in other desktop browsers, and reads the size of a list row from its record', () => {
  const originalData = fakeFile({ fileSize: 1e10 });
  vi.stubGlobal('navigator', { userAgent: 'Mozilla/5.0 Chrome/120.0' });
  expect(isOversizedAttachment(originalData)).toBeUndefined();
  fakePortal({ platform: iPhone });
  // The row has no fileName, so name and size are both read from originalData.
  expect(isOversizedAttachment({ originalData })).toBeDefined();
});

// Only the part after the last dot counts, so "report.pdf.exe" fails, and a bare "pdf" has no
// extension.
it.each([
  [{ fileName: 'report.PDF' }, true],
  [{ name: 'report.pdf' }, true],
  [{ name: 'report.pdf.exe' }, false],
  [{ name: 'pdf' }, false],
  [undefined, false],
])('accepts %o for signature: %s', (file, expected) => {
  fakePortal({ settings: { attachmentTypes: ['pdf'] } });
  expect(isESignableFile(file)).toBe(expected);
});

// fileExt is consulted first, then originalFileExtension, then the name, so "png" beats Offer.pdf.
it.each([
  [{ fileExt: '.pdf' }, true],
  [{ fileName: 'Offer.DOCX' }, true],
  [{ fileName: 'Offer.pdf', originalFileExtension: 'png' }, false],
])('supports the design of %o: %s', (file, expected) => {
  expect(supportsDesignMode(file)).toBe(expected);
});
