import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { addSlices, logoutSuccess, store } from '#app/store';
import { vent } from '#base/bus';
import {
  addAttachments,
  attachmentsInfoSlice,
  getAttachmentsInfo,
  moveAttachment,
  removeAttachment,
  selectAttachment,
  setAttachmentDeadline,
  setAttachments,
} from '#model/files/attachmentsInfo';
import { Upload } from '#model/files/Upload';
import { fakeFile, fakePortal } from '#model/testing/fakePortal';
import { fakeUpload, forgetUploads } from '#model/testing/fakeUpload';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { findDifference, withoutLeftovers } from './filesToSend';

const listener = {};
const offer = fakeFile({ guid: 'aa-01', fileName: 'Offer.pdf' });
const prices = fakeFile({ guid: 'aa-02', fileName: 'Prices.pdf' });

/** Does what a compose does with the stored files: those of the parent are listed too, unticked. */
function list(files: readonly AttachmentRecord[]): void {
  const ticked = files.map((file) => ({ ...file, isSelected: true }));
  const attachments = files.some(({ guid }) => guid === prices.guid) ? ticked : [...ticked, prices];
  setAttachments({ messageGuid: 'dd-01', model: { attachments }, readonly: false });
}
const differs = (files: readonly AttachmentRecord[]) => findDifference(files, () => list(files)) !== undefined;

beforeEach(() => {
  fakePortal({ route: { module: 'm', folder: 'am', action: 'c' } });
  forgetUploads();
  Upload.msgGuid = 'dd-01';
  addSlices({ attachmentsInfo: attachmentsInfoSlice });
  store.dispatch(logoutSuccess());
  vent.on('attachment:removed', removeAttachment, listener);
  vent.on('attachment:moved', moveAttachment, listener);
  vent.on('attachment:set:deadline', (guid, date) => setAttachmentDeadline({ guid, date }), listener);
  list([offer]);
  addAttachments([fakeUpload({ dataFileGuid: 'key', attachmentGuid: 'aa-03', fileName: 'Scan.pdf', completed: true })]);
});

afterEach(() => {
  vent.destroy(listener);
  vi.restoreAllMocks();
});

const scan = fakeFile({ guid: 'AA03', fileName: 'Scan.pdf', fileSize: 2048 });
const shown = () =>
  getAttachmentsInfo()
    .current.filter(({ isSelected }) => isSelected)
    .map(({ fileName, type }) => `${fileName} ${type}`)
    .sort();

it.each<[string, AttachmentRecord[], boolean]>([
  ['the same files', [scan, offer], false],
  ['one that another window has added', [offer, scan, fakeFile({ guid: 'aa-04', fileName: 'New.pdf' })], true],
  ['one less', [scan], true],
  ['one less of this page', [offer], true],
  ['a document that is shown as a file', [offer, { ...scan, type: 'ESignature' }], true],
  ['an unticked file of the parent', [offer, scan, prices], true],
])('stops a send once if the draft holds %s: %#', (_, files, isStopped) => {
  expect(differs(files)).toBe(isStopped);
  expect(shown()).toEqual(files.map(({ fileName, type }) => `${fileName} ${type.toLowerCase()}`).sort());
  expect(differs(files)).toBe(false);
});

it('shows the deadline that another window has given to a document of this page', () => {
  const deadlines = () => getAttachmentsInfo().esignatures.map(({ eSignatureDeadline }) => eSignatureDeadline);
  const document = { ...scan, type: 'ESignature' };
  const eSignatureDeadline = '2099-03-07T12:00:00Z';
  expect(differs([offer, { ...document, eSignatureDeadline }])).toBe(true);
  expect(deadlines()).toEqual([eSignatureDeadline]);
  expect(differs([document])).toBe(true);
  expect(deadlines()).toEqual([undefined]);
});

it('stops for a ticked file that the draft lacks', () => {
  selectAttachment('aa-02', true);
  expect(differs([offer, scan])).toBe(true);
  expect(shown()).not.toContain('Prices.pdf normal');
});

it('deletes the empty second placeholder of a file, also if it has a tile, and none that another device may fill', async () => {
  const remove = vi.spyOn(ServiceAttachment, 'removeAttachment').mockImplementation((_message, _file, callback) => {
    callback?.({}, {});
    return undefined as never;
  });
  fakeUpload({ dataFileGuid: 'lost', attachmentGuid: 'aa-09', fileName: 'Lost.pdf', uploadFailed: true });
  fakeUpload({ dataFileGuid: 'gone', attachmentGuid: 'aa-10', fileName: 'Gone.pdf', deleted: true });
  const second = { ...scan, guid: 'aa-05', status: 'Created' as const };
  const ofOthers = [{ fileName: 'Other.pdf' }, { fileSize: 4096 }, { fileName: 'Lost.pdf' }, { fileName: 'Gone.pdf' }];
  const others = ofOthers.map((fields, index) => ({ ...second, guid: `bb-${index}`, ...fields }));
  list([offer, second, ...others]);
  const attachments = [offer, { ...scan, status: 'Created' as const }, second, ...others];
  const rest = await withoutLeftovers({ guid: 'dd-01', attachments });
  expect(remove.mock.calls.map(([message, file]) => [message, file])).toEqual([['dd-01', 'aa-05']]);
  expect(rest).toEqual(attachments.filter((file) => file !== second));
  expect(shown()).toHaveLength(attachments.length - 1);
});
