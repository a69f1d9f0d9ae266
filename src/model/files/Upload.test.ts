/*
 * Checks how records are found and filtered in the tables of Upload. That object is shared by the
 * tests here, so forgetUploads runs before each one.
 */
import { beforeEach, expect, it } from 'vitest';
import { fakeUpload, forgetUploads } from '../testing/fakeUpload';
import { Upload } from './Upload';

beforeEach(forgetUploads);

it('finds a record by its key or its server guid, in either spelling', () => {
  const record = fakeUpload({ dataFileGuid: 'c1-01', attachmentGuid: 'AB-02' });
  // A server guid takes two steps: "ab02" leads to the key "c1-01", and that key to the record.
  for (const guid of ['c1-01', 'c101', 'AB-02', 'ab02']) expect(Upload.recordOf(guid)).toBe(record);
  expect(Upload.recordOf('ab03')).toBeUndefined();
});

it('gives the server guid only once there is one', () => {
  fakeUpload({ dataFileGuid: 'waiting' });
  fakeUpload({ dataFileGuid: 'running', attachmentGuid: 'server' });
  // "waiting" has a record without a server guid and "foreign" has no record, so both keep their
  // own guid.
  const guids = ['waiting', 'running', 'foreign'].map((guid) => Upload.findGuid({ guid }));
  expect(guids).toEqual(['waiting', 'server', 'foreign']);
});

it("lists a message's records, failed ones included and deleted ones not", () => {
  fakeUpload({ dataFileGuid: 'failed', messageGuid: 'm-1', uploadFailed: true });
  fakeUpload({ dataFileGuid: 'deleted', messageGuid: 'm-1', deleted: true });
  fakeUpload({ dataFileGuid: 'other', messageGuid: 'm-2' });
  expect(Upload.recordsOf('m1').map(({ dataFileGuid }) => dataFileGuid)).toEqual(['failed']);
});

// One of the three flags is enough to end the upload; a record without a placeholder still counts.
it.each([
  [{}, true],
  [{ completed: true }, false],
  [{ uploadFailed: true }, false],
  [{ deleted: true }, false],
])('counts %o as still uploading: %s', (state, expected) => {
  fakeUpload({ dataFileGuid: 'key', ...state });
  expect(Upload.stillUploading({ guid: 'key' })).toBe(expected);
});
