import { beforeEach, describe, expect, it } from 'vitest';
import { addSlices, logoutSuccess, store } from '#app/store';
import { fakeFile, fakePortal } from '../testing/fakePortal';
import { fakeUpload, forgetUploads } from '../testing/fakeUpload';
import {
  type AttachmentsPayload,
  addAttachments,
  attachmentsInfoSlice,
  attachmentUploadFailed,
  cleanAttachments,
  findAttachment,
  getAttachmentsInfo,
  moveAttachment,
  removeAttachment,
  resetAttachments,
  selectAttachment,
  setAdditionAttachments,
  setAttachmentDeadline,
  setAttachmentPassword,
  setAttachmentProgress,
  setAttachments,
  showAdditionAttachments,
  showAllAttachments,
} from './attachmentsInfo';
import type { AttachmentSource, UIAttachment } from './UIAttachment';
import { Upload, type UploadFileRecord } from './Upload';

beforeEach(() => {
  fakePortal();
  forgetUploads();
  addSlices({ attachmentsInfo: attachmentsInfoSlice });
  store.dispatch(logoutSuccess());
});

const guids = (records: readonly UIAttachment[]) => records.map(({ guid }) => guid);

function list(attachments: AttachmentSource[], more: Partial<AttachmentsPayload> = {}): void {
  setAttachments({ messageGuid: 'm-1', model: { attachments, messageStatus: 'Active' }, readonly: true, ...more });
}

describe('an open message', () => {
  it('splits files from everything else by type', () => {
    list(['Normal', 'ESignature', 'basic'].map((type) => fakeFile({ guid: type, type })));
    const { files, esignatures, attachmentsCount } = getAttachmentsInfo();
    expect([guids(files), guids(esignatures), attachmentsCount]).toEqual([['Normal'], ['ESignature', 'basic'], 3]);
  });

  it("holds the thread's files once, until another message is listed", () => {
    list([fakeFile()]);
    setAdditionAttachments([fakeFile({ guid: 'old' })], []);
    setAdditionAttachments([fakeFile({ guid: 'thread' })], []);
    showAdditionAttachments();
    list([fakeFile()], { messageGuid: 'M1' });
    expect(getAttachmentsInfo()).toMatchObject({ additionFiles: [{ guid: 'thread' }], showAdditionalAssets: true });
    expect(guids(getAttachmentsInfo().current)).toEqual(['aa-01']);

    list([fakeFile()], { messageGuid: 'm-2' });
    expect(getAttachmentsInfo()).toMatchObject({ additionFiles: [], showAdditionalAssets: false });
  });

  it('keeps the progress of a file that is listed again, and never takes a completion back', () => {
    const uploading = fakeFile({ status: 'Uploading' });
    list([uploading]);
    setAttachmentProgress('aa01', 0.429);
    list([uploading]);
    expect(findAttachment('aa01')).toMatchObject({ uploadingValue: 42, isUploading: true });

    setAttachmentProgress('aa01', 1);
    setAttachmentProgress('aa01', 0.5);
    list([uploading]);
    expect(findAttachment('aa01')).toMatchObject({ status: 'completed', meta: { isCompleted: true } });
  });

  it('changes only the one record, and only when the whole percent changes', () => {
    list([fakeFile({ status: 'Uploading' }), fakeFile({ guid: 'other' })]);
    const other = findAttachment('other');
    setAttachmentProgress('aa01', 0.42);
    const slice = getAttachmentsInfo();
    setAttachmentProgress('aa01', 0.424);
    expect(getAttachmentsInfo()).toBe(slice);
    expect(findAttachment('other')).toBe(other);
  });

  it('remembers a typed password for its own file only, and no password after sign-out', () => {
    const files = [fakeFile(), fakeFile({ guid: 'other' })];
    list(files);
    setAttachmentPassword('aa01', '2468');
    list(files);
    expect(getAttachmentsInfo().current.map(({ options }) => options.fyeoPassword)).toEqual(['2468', '']);

    list(files, { fyeoPassword: '2468' });
    store.dispatch(logoutSuccess());
    expect(JSON.stringify(getAttachmentsInfo())).not.toContain('2468');
  });
});

describe('a compose', () => {
  beforeEach(() => {
    fakePortal({ route: { module: 'm', folder: 'am', action: 'c' } });
    Upload.msgGuid = 'm-1';
  });

  const add = (dataFileGuid: string, fields: Partial<UploadFileRecord> = {}) =>
    addAttachments([fakeUpload({ dataFileGuid, ...fields })]);

  it('does not keep the bytes of an upload in the store', () => {
    add('key', { file: new Blob(['secret']) });
    expect(findAttachment('key')).toMatchObject({ status: 'uploading', isSelected: true, canPreview: true });
    expect(findAttachment('key')).not.toHaveProperty('file');
  });

  it('keeps the tiles of its uploads, once each, when the draft is listed again', () => {
    add('stored', { attachmentGuid: 'server' });
    add('failed');
    attachmentUploadFailed('failed');
    list([fakeFile({ guid: 'server' }), fakeFile({ guid: 'linked' })], { readonly: false });
    expect(guids(getAttachmentsInfo().current)).toEqual(['stored', 'linked', 'failed']);
    expect(findAttachment('failed')?.meta.uploadFailed).toBe(true);
  });

  it("does not carry uploads into another draft, and shows their progress in their own under the server's guid", () => {
    add('key', { attachmentGuid: 'server' });
    Upload.msgGuid = 'm-2';
    list([], { messageGuid: 'm-2', readonly: false });
    expect(getAttachmentsInfo().current).toEqual([]);

    Upload.msgGuid = 'm-1';
    list([fakeFile({ guid: 'server', status: 'Uploading' })], { readonly: false });
    setAttachmentProgress('key', 0.3);
    expect(getAttachmentsInfo().current).toMatchObject([{ guid: 'server', uploadingValue: 30 }]);
  });

  it('keeps a late file out of the list of a message that is being read', () => {
    list([], { messageGuid: 'other' });
    add('late');
    expect(getAttachmentsInfo()).toMatchObject({ current: [], all: [{ guid: 'late' }] });
  });

  it('moves a file to the documents in place, with the progress made meanwhile', () => {
    add('first');
    add('second');
    const moved = { ...findAttachment('first')!, signable: true };
    setAttachmentProgress('first', 1);
    moveAttachment(moved);
    const { current, esignatures } = getAttachmentsInfo();
    expect(guids(current)).toEqual(['first', 'second']);
    expect(esignatures).toMatchObject([{ guid: 'first', status: 'completed', meta: { displayName: 'Scan' } }]);
  });

  it('sets and removes the deadline of an upload by its server guid', () => {
    add('key', { attachmentGuid: 'ser-ver', signable: true });
    setAttachmentDeadline({ guid: 'server', date: '2099-03-07T12:00:00Z' });
    expect(findAttachment('key')?.eSignatureDeadline).toBe('2099-03-07T12:00:00Z');
    setAttachmentDeadline({ guid: 'server', date: null });
    expect(findAttachment('key')?.eSignatureDeadline).toBeUndefined();
  });

  it("ticks a parent's file", () => {
    list([{ ...fakeFile(), isForward: true }], { readonly: false });
    selectAttachment('aa01', true);
    expect(getAttachmentsInfo().files).toMatchObject([{ isForward: true, isSelected: true }]);
  });

  it('keeps all uploads for the progress bar after a send, and only the running ones after a reset', () => {
    add('running');
    add('done', { completed: true });
    add('removed');
    removeAttachment('removed');
    showAllAttachments(true);
    cleanAttachments();
    expect(guids(getAttachmentsInfo().all)).toEqual(['running', 'done']);
    resetAttachments();
    expect(getAttachmentsInfo()).toMatchObject({ all: [{ guid: 'running' }], current: [], showAllAttachments: true });
  });
});
