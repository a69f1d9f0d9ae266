/*
 * Checks how a service record, an upload or a list row becomes the record of a tile, and which
 * state classes that record yields. Formatting looks up contacts and permissions in the portal, so
 * a default portal is set up before each test, and a test that needs other data sets up its own
 * scene first.
 */
import { beforeEach, expect, it } from 'vitest';
import { fakeFile, fakePortal, GUSTAV } from '../testing/fakePortal';
import { type AttachmentSource, cssClasses, type FormatRequest, formatAttachment } from './UIAttachment';

beforeEach(() => fakePortal());

/**
 * Without readonly in the extra fields the option stays undefined, which neither drops the compose
 * flags nor sets the "unselected" class.
 */
const format = (attachment: AttachmentSource, more: Partial<FormatRequest> = {}) =>
  formatAttachment({ attachment, ...more });

it('formats a service record', () => {
  expect(format(fakeFile())).toMatchObject({
    guid: 'aa-01',
    oguid: 'aa-01',
    status: 'completed',
    type: 'normal',
    size: '1.50 KB',
    originalFileExtension: 'PDF',
    attachmentInfo: { status: 'Active', ext: 'PDF', uploadedByEmail: GUSTAV, uploadDate: 'Mar 01 2026, 9:05AM' },
    meta: { displayName: 'Offer.pdf', fileIcon: 'file-icon-pdf', isCompleted: true },
  });
});

it('keeps the name of a document whole, however often it is formatted', () => {
  // Frozen, so that a write to the argument throws instead of passing unnoticed.
  const upload = Object.freeze({ dataFileGuid: 'key', fileName: 'a.b.pdf', status: 'uploading', signable: true });
  const once = format(upload);
  expect(once).toMatchObject({ guid: 'key', type: 'esignature', fileName: 'a.b.pdf', meta: { displayName: 'a.b' } });
  expect(once.oguid).toBeUndefined();
  // The second pass must cut the extension from fileName again, not from the shortened name, or
  // "a.b" would become "a".
  expect(format(once)).toEqual(once);
});

it('takes what a list row lacks from its service record', () => {
  // The extension contradicts the name Offer.pdf, so the doc icon below shows that the record's
  // extension wins. The declined flag is taken over only because the row is a document.
  const originalData = fakeFile({ originalFileExtension: 'docx', eSignatureDeclined: true });
  expect(format({ guid: 'aa01', type: 'ESignature', status: 'completed', originalData })).toMatchObject({
    fileName: 'Offer.pdf',
    fileSize: 1536,
    eSignatureDeclined: true,
    meta: { fileIcon: 'file-icon-doc' },
  });
});

it.each([
  ['a contact', { contacts: [{ email: GUSTAV, firstName: 'Gustav', lastName: 'Gast' }] }, 'Gustav Gast'],
  ['a contact without a name', { contacts: [{ email: GUSTAV }] }, GUSTAV],
  ['a stranger', {}, GUSTAV],
  ['a stranger where addresses are hidden', { permissions: { isHideEmailEnabled: true } }, 'gustav'],
])('names the uploader: %s', (_, scene, name) => {
  fakePortal(scene);
  expect(format(fakeFile()).attachmentInfo.uploadedBy).toBe(name);
});

/**
 * Built while the file loads, like the table below, so before beforeEach has run.
 */
const document = fakeFile({ type: 'ESignature', eSignatureRequired: true });

// A size of "?" turns the preview off although the record allows it, while lost access adds
// "deleted" and leaves the preview on.
it.each<[string, AttachmentSource, Partial<FormatRequest>, string]>([
  ['a file', fakeFile(), {}, 'normal enable-preview'],
  ['a file of unknown size', { ...fakeFile(), fileSize: '?' }, {}, 'normal disable-preview'],
  ['a file without access', fakeFile({ hasAccess: false }), {}, 'normal enable-preview deleted'],
  ['an unticked file in a compose', fakeFile(), { readonly: false }, 'normal enable-preview unselected'],
  ['a ticked one', { ...fakeFile(), isSelected: true }, { readonly: false }, 'normal enable-preview'],
  ['a document to sign', document, { messageStatus: 'Active' }, 'esignature enable-preview esignable'],
  ['the same in a recalled message', document, { messageStatus: 'Recalled' }, 'esignature enable-preview'],
])('derives the classes of %s', (_, attachment, more, expected) => {
  // The names keep the order in which cssClasses lists them, so reordering its keys breaks the
  // expected strings.
  const classes = Object.entries(cssClasses(format(attachment, more))).filter(([, isOn]) => isOn);
  expect(classes.map(([name]) => name).join(' ')).toBe(expected);
});

it('drops the compose flags in a read-only list', () => {
  const flags = { isForward: true, isReply: true, isSelected: true };
  expect(format({ ...fakeFile(), ...flags }, { readonly: false })).toMatchObject(flags);
  expect(format({ ...fakeFile(), ...flags }, { readonly: true })).toMatchObject({
    isForward: false,
    isReply: false,
    isSelected: false,
  });
});
