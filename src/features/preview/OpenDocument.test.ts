import { beforeEach, expect, it } from 'vitest';
import { FileUtils } from '#model/files/FileUtils';
import { fakeFile, fakePortal, GUSTAV, PETRA } from '#model/testing/fakePortal';
import type { AttachmentRecord, SignatureRecord } from '#service/attachments/AttachmentRecord';
import { displayName, type OpenDocument, withDetails, withSigners } from './OpenDocument';
import { contentForm } from './opening/contentRules';
import { panelsOf } from './window/panelRules';

const past = '2020-01-01T12:00:00Z';
const toSign = { eSignatureRequired: true };
const complete = { trackingSummary: { totalEsigned: 1, totalESignaturesRequired: 1 } };
const placeholders: SignatureRecord['placeholders'] = [{ type: 'Signature', page: 1, xPosition: 0, yPosition: 0 }];
const signer = (email: string, more: Partial<SignatureRecord> = {}) =>
  ({ user: { email }, order: 1, ...more }) as SignatureRecord;

beforeEach(() => fakePortal());

it.each<[string[], Partial<AttachmentRecord>, SignatureRecord[], Partial<OpenDocument>?]>([
  [['name'], toSign, [signer(PETRA)]],
  [['boxes'], toSign, [signer(PETRA, { placeholders })]],
  [['name'], toSign, [signer(PETRA, { placeholders })], { unreadable: 'damaged' }],
  [['signed'], toSign, [signer(PETRA, { placeholders, signedDate: past })]],
  [['waiting'], toSign, [signer(GUSTAV), signer(PETRA, { order: 2, placeholders })]],
  [['declined'], toSign, [signer(GUSTAV, { declinedDate: past }), signer(PETRA)]],
  [['signed', 'declined'], { dateSigned: past }, [signer(GUSTAV, { declinedDate: past })]],
  [['signed'], { dateSigned: past, eSignatureDeadline: past }, [], { esign: true }],
  [['deadline'], { ...toSign, eSignatureDeadline: past }, [signer(PETRA)]],
  [['deadline'], { eSignatureDeadline: past }, [signer(GUSTAV)]],
  [['viewer'], { eSignatureDeadline: past }, [signer(GUSTAV, { signedDate: past })]],
  [['viewer'], { ...complete, eSignatureDeadline: past }, []],
  [['viewer'], {}, [], { esign: true }],
  [[], toSign, [], { isBesideCompose: true }],
  [[], toSign, [], { isDesignMode: true }],
])('shows the panels %j (%#)', (panels, details, signers, request = {}) => {
  const record = withSigners(withDetails({ guid: 'a', signlist: signers, ...request }, fakeFile(details)), signers);
  expect(panelsOf(record)).toEqual(panels);
});

it.each([
  ['contract_signed', 'contract'],
  ['contract_signed.pdf', 'contract_signed'],
  ['minutes.final.pdf', 'minutes.final'],
])('names the signed file %s', (fileName, name) => {
  expect(displayName({ guid: 'a', fileName, signed: past })).toBe(name);
});

it.each<[string, Partial<AttachmentRecord>, boolean]>([
  ['preview image', {}, false],
  ['preview pdf', { type: 'ESignature' }, false],
  ['eSignatureBase pdf', { type: 'ESignature' }, true],
  ['eSignatureBase pdf', { type: 'esignature', uploadDate: '' }, false],
])('fetches a picture as %s (%#)', (form, fields, isInDrafts) => {
  const record = { guid: 'a', file: fakeFile(fields), fileUtils: new FileUtils({ fileName: 'Scan.png' }) };
  expect(Object.values(contentForm(record, isInDrafts)).join(' ')).toBe(form);
});
