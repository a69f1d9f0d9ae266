import { afterEach, expect, it } from 'vitest';
import { type IncompleteFile, Upload, type UploadFileRecord } from '#model/files/Upload';
import { fakeFile } from '#model/testing/fakePortal';
import { fakeUpload, forgetUploads } from '#model/testing/fakeUpload';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { documentsOf, findObstacle } from './draftChecks';

const expiryDate = '2030-01-01T12:00:00.100Z';
const to = [{ email: 'ann@acme.example', name: 'Ann' }];
const draftWith = (...attachments: AttachmentRecord[]) => ({ guid: 'dd-01', to, attachments, expiryDate });
const contract = fakeFile({ guid: 'cc-01', type: 'ESignature', status: 'Completed' });

afterEach(() => {
  forgetUploads();
  Upload.incompleteFile.clear();
});

it.each<[string, Partial<AttachmentRecord>, Partial<UploadFileRecord> | undefined, RegExp | undefined]>([
  ['a file that is uploading', {}, {}, undefined],
  ['a failed file of any size', { fileSize: 25_000_000 }, { uploadFailed: true }, /Offer\.pdf has failed/],
  ['a document that is uploading', { type: 'ESignature' }, {}, /Uploading Documents/],
  ['a document that is still stored as a file', {}, { signable: true }, /Uploading Documents/],
  ['a failed document', { type: 'ESignature' }, { uploadFailed: true }, /has failed/],
  ['an unfinished document of another page', { type: 'ESignature' }, undefined, undefined],
  [
    'a deadline in the expiry’s second',
    { ...contract, eSignatureDeadline: '2030-01-01T12:00:00.900Z' },
    undefined,
    undefined,
  ],
  [
    'a later deadline',
    { ...contract, eSignatureDeadline: '2030-01-01T12:00:01Z' },
    undefined,
    /before the message expires/,
  ],
])('checks %s beside a finished document', (_, fields, upload, text) => {
  const file = fakeFile({ type: 'Normal', status: 'Uploading', ...fields });
  if (upload) fakeUpload({ dataFileGuid: 'key', attachmentGuid: file.guid, messageGuid: 'dd01', ...upload });
  expect(findObstacle(draftWith(contract, file), [])?.text).toEqual(text && expect.stringMatching(text));
});

it('stops for a failed upload of another page, unless the file is the parent’s', () => {
  const file = fakeFile({ type: 'Normal', status: 'Uploading' });
  Upload.incompleteFile.set(file.guid, { uploadFailed: true } as IncompleteFile);
  expect(findObstacle(draftWith(file), [])?.text).toContain('Offer.pdf');
  expect(findObstacle(draftWith(file), [file])).toBeUndefined();
});

it('needs a To recipient for the draft’s own documents only', () => {
  const draft = { ...draftWith(contract), to: [] };
  expect(findObstacle(draft, [])?.text).toContain('in the TO: field');
  expect(findObstacle(draft, [{ ...contract, guid: 'CC01' }])).toBeUndefined();
  expect(documentsOf(draft, [contract])).toEqual([]);
});
