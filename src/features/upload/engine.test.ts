/*
 * Tests the upload engine from outside: a test adds files or publishes bus events, lets time pass,
 * and then checks the mocked service calls, the published events and the records in Upload. A file
 * goes by its local name, such as 'a', until its placeholder arrives, and on the server by a guid
 * such as 'sa'. Files belong to message 'm1' unless a test opens another one. Delayed answers
 * leave room to act while a request is still pending.
 */
import { describe, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { addAttachments, attachmentsInfoSlice, getAttachmentsInfo } from '#model/files/attachmentsInfo';
import { fileChangesOf } from '#model/files/FileChanges';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import { failure } from '#service/transport/answer';
import { addFile, later, pass, placeholderFor, useEngine } from './testing/useEngine';

const { service, posted, published, asksBeforeLeaving } = useEngine();

/**
 * A final answer: the request is not repeated, and its text reaches the user.
 */
const refusal = failure('800', 'Not allowed.');
/**
 * An answer that is not final: where a test returns it once, the same call is expected a second
 * time and nobody is told of the first.
 */
const expired = failure('811', 'Expired.');
/**
 * The server's own reason, if there is one, follows this text after a line break.
 */
const failedText = (name: string) =>
  `The file ${name} has failed to upload. Please try to remove the file or upload the file again.`;
const alerts = () => published('alert:event').map(({ text }) => text);

describe('adding a file', () => {
  // A placeholder that is absent or carries another file's name counts as a failure just like a
  // refusal, so no bytes are posted for it. The long wait shows that no second alert follows.
  it.each<[string, object, string]>([
    ['is refused', refusal, '\nNot allowed.'],
    ['gets no response', failure(0, 'error'), ''],
    ['returns no placeholder', {}, ''],
    ['returns another name', placeholderFor('b', 10), ''],
  ])('fails it with one alert if the pre-create %s', async (_, response, reason) => {
    service.preCreate.mockReturnValue(response);
    addFile('a');
    await pass(5000);
    expect(alerts()).toEqual([failedText('a') + reason]);
    expect([published('attachment:error'), posted()]).toEqual([['a'], []]);
    expect(Upload.recordsOf('m1')).toMatchObject([{ uploadFailed: true }]);
  });

  it.each([
    ['', ['a', 'b', 'c']],
    [', except those of a notice that was read meanwhile', ['b', 'c']],
  ])('names the files that fail one after another in one notice%s', async (wasRead, named) => {
    // The files fail about 50 ms apart. The first failure is told at once, the next two are
    // gathered into one later notice. That notice repeats a while the first is still open, and
    // leaves it out once onClosed has run.
    service.preCreate.mockReturnValue(failure(0, 'error'));
    for (const name of ['a', 'b', 'c']) {
      addFile(name);
      await pass(50);
    }
    expect(alerts()).toEqual([failedText('a')]);
    if (wasRead) published('alert:event')[0]!.onClosed!();
    await pass(200);
    expect(alerts()).toEqual([failedText('a'), named.map(failedText).join('\n\n')]);
  });

  it('fails a file without bytes after its tile has been added', async () => {
    addFile('a', 10, { file: undefined });
    // The failure must not be published within the add itself, because the listeners need the tile
    // before they can mark it as failed.
    expect(published('attachment:error')).toEqual([]);
    await pass();
    expect([published('attachment:error'), service.preCreate.mock.calls]).toEqual([['a'], []]);
  });

  // Unlike other refusals, these two codes take the file away instead of leaving it as failed, so
  // nothing is left to hold the guard. Only 1081 puts the size limit into the text; for 1080 its
  // place stays blank.
  it.each([
    ['1080', 'allowable size  for'],
    ['1081', 'allowable size 100 MB for'],
  ])('removes it with a popup for code %s', async (code, words) => {
    service.preCreate.mockReturnValue(failure(code, ''));
    addFile('a');
    await pass();
    expect(published('confirm:event')).toMatchObject([{ message: expect.stringContaining(words) }]);
    expect([published('attachment:removed'), alerts(), Upload.clean]).toEqual([['a'], [], true]);
  });

  // Four pre-creates run at a time, each for 2 seconds. At 10 ms a to d are under way and i still
  // waits, so removing it means it is never sent. The other nine need three rounds, about 6 of the
  // 10 seconds allowed.
  it('announces many files in order, a few at a time, and none that was removed before its turn', async () => {
    let [underWay, most] = [0, 0];
    service.preCreate.mockImplementation(async (_, [file]) => {
      most = Math.max(most, ++underWay);
      await later(2000, undefined);
      underWay--;
      return placeholderFor(file!.fileName, 10);
    });
    for (const name of 'abcdefghij') addFile(name);
    await pass(10);
    vent.pub('remove:attachment', 'i');
    await pass(10_000);
    expect(service.preCreate.mock.calls.map(([, [file]]) => file!.fileName).join('')).toBe('abcdefghj');
    expect(most).toBe(4);
  });

  // With no chunk to post, no chunk response can complete the file, yet progress must still go
  // from 0 to 1.
  it('completes an empty file whose plan has no chunk', async () => {
    addFile('a', 0);
    await pass();
    expect(published('attachment:progress').map(({ value }) => value)).toEqual([0, 1]);
  });

  it('keeps it with its message across a renewal and a change of message', async () => {
    service.preCreate.mockReturnValueOnce(expired);
    addFile('a');
    // The message changes while the first pre-create is unanswered. The repeated call and the
    // later removal must both still go to m1, or the file would end up in the wrong draft.
    Upload.initMsg('m2');
    await pass(200);
    vent.pub('remove:attachment', 'a');
    await pass();
    expect(service.preCreate.mock.calls.map(([message]) => message)).toEqual(['m1', 'm1']);
    expect(service.remove.mock.calls).toEqual([['m1', 'sa']]);
  });

  it('waits for the first message', async () => {
    Upload.msgGuid = false;
    addFile('a');
    await pass(1000);
    // Nothing can be sent without a message guid, but the waiting file already makes the page ask
    // before it is left.
    expect([service.preCreate.mock.calls, asksBeforeLeaving()]).toEqual([[], true]);
    vent.pub('set:upload:message:guid', 'm2');
    await pass(10);
    expect(Upload.recordsOf('m2')).toMatchObject([{ completed: true }]);
  });

  it.each<[string, () => void]>([
    ['it is removed', () => vent.pub('remove:attachment', 'a')],
    ['its compose ends', () => Upload.endMsg()],
    ['another message is opened', () => Upload.initMsg('m2')],
  ])('lets a failed file hold the guard until %s', async (_, act) => {
    service.preCreate.mockReturnValueOnce(refusal);
    addFile('a');
    addFile('b');
    await pass(10);
    // Opening the message that is already open must release nothing: the failed file a goes on
    // holding the guard even though b has finished.
    Upload.initMsg('m1');
    expect([asksBeforeLeaving(), published('all:attachments:uploaded').length]).toEqual([true, 0]);
    act();
    expect([asksBeforeLeaving(), published('all:attachments:uploaded').length]).toEqual([false, 1]);
  });
});

describe('adding a file from data', () => {
  const fetched = { name: 'a', mime: 'text/plain', originalGuid: 'tile' };
  const addAddress = (response: () => Promise<object>) => {
    vi.stubGlobal('fetch', response);
    vent.pub('upload:file:attachment', { ...fetched, file: 'https://drive.example/a' });
  };

  it('replaces the "retrieving" tile with a record under the server guid, in the message it was added to', async () => {
    addAddress(() => later(500, { ok: true, blob: async () => new Blob(['Tick']) }));
    // The message changes while the address is still being fetched. The file stays with m1, and
    // its pre-create goes there with the 4 bytes of the fetched text as its size.
    Upload.initMsg('m2');
    expect([Upload.recordsOf('m1').length, Upload.clean]).toEqual([1, false]);
    await pass(600);
    expect(service.preCreate.mock.calls).toEqual([['m1', [{ fileName: 'a', totalBytesLength: 4 }]]]);
    // The "retrieving" tile is removed under its original guid, as the file that takes its place
    // is listed under the server guid.
    expect(published('attachment:removed')).toEqual(['tile']);
    expect(published('add:base64:attachment')).toMatchObject([{ dataFileGuid: 'sa', fileSize: 4, completed: true }]);
    expect([...Upload.fileData.keys()]).toEqual(['sa']);
  });

  it('keeps the tile of a late file out of the next message’s list', async () => {
    addSlices({ attachmentsInfo: attachmentsInfoSlice });
    // Stands in for the listener that puts the file into the store, so that the test can see which
    // list it lands in.
    vent.once('add:base64:attachment', (upload) => addAttachments([upload]));
    addAddress(() => later(500, { ok: true, blob: async () => new Blob(['Tick']) }));
    Upload.initMsg('m2');
    await pass(600);
    expect(getAttachmentsInfo()).toMatchObject({ current: [], all: [{ fileName: 'a' }] });
  });

  // When the bytes can't be obtained, the record goes as well. A refused pre-create, in contrast,
  // leaves a failed record behind that the user has to remove.
  it.each<[string, () => void]>([
    ['broken Base64', () => Upload.uploadBase64Attachment({ ...fetched, data: '%' })],
    ['status 404', () => addAddress(async () => ({ ok: false }))],
    ['an unreachable address', () => addAddress(() => Promise.reject(new TypeError()))],
  ])('reports %s, and leaves neither a tile nor the guard', async (_, add) => {
    add();
    await pass();
    expect([alerts(), published('attachment:removed')]).toEqual([[failedText('a')], ['tile']]);
    expect([Upload.recordsOf('m1'), Upload.clean]).toEqual([[], true]);
  });
});

describe('removing a file', () => {
  it('deletes a placeholder that arrives late, and posts nothing', async () => {
    service.preCreate.mockReturnValue(later(500, placeholderFor('a', 10)));
    addFile('a');
    await pass();
    vent.pub('remove:attachment', 'a');
    // The tile goes at once, but there is no server guid to delete yet. The deletion follows when
    // the placeholder arrives after 500 ms.
    expect([published('attachment:removed'), service.remove.mock.calls]).toEqual([['a'], []]);
    await pass(5000);
    expect([service.remove.mock.calls, posted(), published('attachment:progress')]).toEqual([[['m1', 'sa']], [], []]);
  });

  // The file has failed, yet its placeholder exists on the server under the guid sb. Removing the
  // file must therefore delete that one.
  it('deletes the placeholder that came with another name', async () => {
    service.preCreate.mockReturnValue(placeholderFor('b', 10));
    addFile('a');
    await pass();
    vent.pub('remove:attachment', 'a');
    await pass();
    expect(service.remove.mock.calls).toEqual([['m1', 'sb']]);
  });

  it('by its server guid stops the upload, deletes once and closes its preview', async () => {
    addFile('a', 50);
    await pass(10);
    App.Globals.currentViewingGuid = 'sa';
    vent.pub('remove:attachment', 'sa');
    vent.pub('remove:attachment', 'a');
    await pass(5000);
    // Only the first chunk was posted before the removal. Both guids name the same file, so the
    // second event makes no further service call, though the removal is published under each guid
    // that was asked for.
    expect([posted(), service.remove.mock.calls]).toEqual([['a/1'], [['m1', 'sa']]]);
    expect([published('attachment:removed'), published('pdfviewer:close').length]).toEqual([['sa', 'a'], 1]);
  });

  it('tells a refusal, counts the stopped file as failed, and can be tried again', async () => {
    // The first answer leads to a repeated call, and the second one is told. The removal after
    // that gets the default answer and succeeds.
    service.remove.mockReturnValueOnce(expired).mockReturnValueOnce(refusal);
    addFile('a', 50);
    await pass(10);
    vent.pub('remove:attachment', 'a');
    await pass(200);
    expect(published('alert:event')).toEqual([{ title: 'Unable to delete attachment', text: 'Not allowed.' }]);
    expect([published('attachment:removed'), published('attachment:error')]).toEqual([[], ['a']]);
    // The transfer was stopped for the removal and doesn't resume, so the file can't stay listed
    // as running.
    expect(Upload.recordsOf('m1')).toMatchObject([{ uploadFailed: true }]);
    vent.pub('remove:attachment', 'a');
    await pass();
    expect([published('attachment:removed'), Upload.clean]).toEqual([['a'], true]);
  });

  // A file without a record on this page is removed from the open message or left alone, depending
  // on the route. Where it is left alone, neither a service call nor an event follows.
  it.each([
    [{ module: 'm', folder: 'am', action: 'r' }, ['other']],
    [{ module: 'o', folder: 'inbox', action: 'c' }, ['other']],
    [{ module: 'm', folder: 's', action: 'v' }, []],
  ])('that this page did not upload, on the route %j, removes %j', async (route, removed) => {
    App.Globals.route = route;
    vent.pub('remove:attachment', 'other');
    await pass();
    expect(service.remove.mock.calls).toEqual(removed.map((guid) => ['m1', guid]));
    expect(published('attachment:removed')).toEqual(removed);
  });

  // The record of sa belongs to m1, but the removal is meant for the open draft m2. Going by the
  // record's message would take the file out of the message that was sent.
  it('that was sent before takes it out of the draft that it was put into, and leaves the sent message alone', async () => {
    addFile('a');
    await pass(10);
    Upload.initMsg('m2');
    App.Globals.route = { module: 'm', folder: 'am', action: 'c' };
    service.remove.mockReturnValue(later(500, {}));
    vent.pub('remove:attachment', 'sa');
    await pass(10);
    // The removal counts as an open change of the draft until its answer comes, so a send can wait
    // for it.
    expect(fileChangesOf('m2').isSettled).toBe(false);
    await pass(500);
    expect([service.remove.mock.calls, published('attachment:removed')]).toEqual([[['m2', 'sa']], ['sa']]);
    expect(Upload.recordsOf('m1')).toMatchObject([{ completed: true }]);
  });

  // After a failed removal the draft itself decides. It still lists sb, so b stays, while sa is
  // gone and a counts as removed.
  it.each([failure(0, 'error'), failure('907', 'No such file.')])(
    'succeeds after %j if the draft no longer has the file',
    async (answer) => {
      service.remove.mockReturnValue(answer);
      service.read.mockReturnValue({ attachments: [{ guid: 'sb' }] });
      for (const name of ['a', 'b']) addFile(name);
      await pass(10);
      for (const name of ['a', 'b']) vent.pub('remove:attachment', name);
      await pass();
      expect(published('attachment:removed')).toEqual(['a']);
    },
  );

  it('or changing its type is refused once the message was sent from another window', async () => {
    const words = 'This message has been sent.';
    App.Globals.route = { module: 'm', folder: 'd', action: 'c' };
    // The draft is read before the change is made. Its status shows that it was sent, so neither
    // the removal nor the type change reaches the service, and each of them tells the user why.
    service.read.mockReturnValue({ status: 'Active', attachments: [{ guid: 'other' }] });
    vent.pub('remove:attachment', 'other');
    await pass();
    vent.pub('move:attachment', { guid: 'other', signable: true } as UIAttachment);
    await pass();
    expect([service.remove.mock.calls, service.changeType.mock.calls]).toEqual([[], []]);
    expect([published('attachment:removed'), alerts()]).toEqual([[], [words, words]]);
  });

  // Both files are uploaded, and just the one whose record belongs to m1 is deleted.
  it('by message leaves the files of other messages', async () => {
    addFile('a');
    Upload.initMsg('m2');
    addFile('b');
    await pass(10);
    vent.pub('remove:attachment:by:message:guid', 'm1');
    await pass();
    expect(service.remove.mock.calls).toEqual([['m1', 'sa']]);
  });
});

describe('documents for signature', () => {
  const move = (guid: string, signable = true) =>
    vent.pub('move:attachment', { guid, dataFileGuid: guid, signable, attachmentInfo: {} } as UIAttachment);

  // At 400 ms the type change is still unanswered, so the file may not be reported as uploaded and
  // the message's changes are not settled. Both follow when the answer arrives at 500 ms.
  it('completes a new document only once it has its type and the default deadline', async () => {
    service.changeType.mockReturnValue(later(500, {}));
    addFile('a', 10, { signable: true });
    await pass(400);
    expect([published('attachment:uploaded'), fileChangesOf('m1').isSettled]).toEqual([[], false]);
    await pass(100);
    expect(service.changeType.mock.calls).toEqual([['sa', 'eSignature']]);
    expect(vent.pub).toHaveBeenCalledWith('attachment:set:deadline', 'sa', dateUtils.getDefaultTime(14));
    expect(published('attachment:uploaded')).toEqual(['a']);
  });

  it('makes a new document a plain file again only after it has become a document', async () => {
    service.changeType.mockReturnValue(later(500, {}));
    addFile('a', 10, { signable: true });
    await pass(100);
    // Asked for at 100 ms, while the change to a document is pending until about 500 ms. Sent at
    // once, the two requests could overtake each other and leave the wrong type.
    move('a', false);
    await pass(300);
    expect(service.changeType.mock.calls).toEqual([['sa', 'eSignature']]);
    await pass(500);
    expect(service.changeType.mock.calls).toEqual([
      ['sa', 'eSignature'],
      ['sa', 'normal'],
    ]);
  });

  it('fails a new document whose type is refused, even if its bytes have arrived', async () => {
    service.changeType.mockReturnValue(later(500, refusal));
    addFile('a', 10, { signable: true });
    await pass(500);
    expect([alerts(), published('attachment:uploaded')]).toEqual([[`${failedText('a')}\nNot allowed.`], []]);
  });

  // The type change takes 500 ms, and only then does the removal start, for another 1500 ms. So at
  // 1900 ms nothing is settled, and by 2100 ms the refusal has made the outcome false.
  it('has every change confirmed before a send, and deletes a file only after the change before it', async () => {
    App.Globals.route = { module: 'm', folder: 'd', action: 'c' };
    service.changeType.mockReturnValue(later(500, {}));
    service.remove.mockImplementationOnce(() => later(1500, refusal)).mockImplementation(() => later(1500, {}));
    const outcomes: boolean[] = [];
    const settle = () =>
      void fileChangesOf('M1')
        .settled()
        .then((outcome) => outcomes.push(outcome));
    move('other');
    vent.pub('remove:attachment', 'other');
    settle();
    await pass(400);
    expect(service.remove).not.toHaveBeenCalled();
    await pass(1500);
    expect(outcomes).toEqual([]);
    await pass(200);
    expect([outcomes, published('attachment:removed')]).toEqual([[false], []]);

    vent.pub('remove:attachment', 'other');
    settle();
    await pass(1500);
    // The earlier refusal doesn't weigh on the second outcome, which is true because the repeated
    // removal went through.
    expect([outcomes, published('attachment:removed')]).toEqual([[false, true], ['other']]);
  });

  it('moves a file once its placeholder has come', async () => {
    service.preCreate.mockReturnValue(later(500, placeholderFor('a', 10)));
    service.changeType.mockReturnValueOnce(expired);
    addFile('a');
    // The file is moved before it has a server guid, so the type change waits for the placeholder
    // at 500 ms.
    move('a');
    await pass(700);
    expect(service.changeType.mock.calls).toEqual(Array(2).fill(['sa', 'eSignature']));
    // The event carries the guid of the tile, whereas the service calls and the deadline event use
    // the server guid.
    expect(published('attachment:moved')).toEqual([
      { guid: 'a', dataFileGuid: 'a', signable: true, canPreview: true, isDraft: true },
    ]);
    expect(published('attachment:set:deadline')).toEqual(['sa']);
  });

  // A lost answer doesn't tell whether the server acted. The pre-create is simply repeated, but
  // for type and deadline the draft is read, and as it already holds both values, the move counts
  // as done. The draft's SA must match sa regardless of case.
  it.each([0, 504])(
    'adds a file again if the answer is lost, and takes its type and deadline from the draft: %s',
    async (code) => {
      service.preCreate.mockReturnValueOnce(failure(code, ''));
      const eSignatureDeadline = dateUtils.getDefaultTime(14);
      service.read.mockReturnValue({ attachments: [{ guid: 'SA', type: 'ESignature', eSignatureDeadline }] });
      service.changeType.mockReturnValue(failure(0, 'error'));
      service.setDeadline.mockReturnValue(failure(0, 'error'));
      addFile('a');
      await pass(10);
      move('a');
      await pass(10);
      expect([published('attachment:moved').length, published('attachment:set:deadline')]).toEqual([1, ['sa']]);
      expect(published('show:offline:alert')).toEqual([]);
    },
  );

  // The type is changed before the deadline is set. A refused type therefore leaves the file as it
  // was, while a refused deadline leaves a moved file without one. Either way there is one alert.
  it.each([
    ['changeType', false],
    ['setDeadline', true],
  ] as const)('tells when %s is refused; moved: %s', async (call, isMoved) => {
    service[call].mockReturnValue(refusal);
    addFile('a');
    move('a');
    await pass(10);
    expect([alerts(), published('attachment:set:deadline')]).toEqual([['Not allowed.'], []]);
    expect([published('attachment:moved').length === 1, Upload.recordOf('a')?.signable]).toEqual([isMoved, isMoved]);
  });

  it('moves a file of a reopened draft, without a deadline if the portal has none, and back in silence', async () => {
    // Any value that is not a number means that no deadline is stored.
    Object.assign(App.portalPermissionsManager, { defaultESignatureDeadline: false });
    move('other');
    move('other', false);
    await pass();
    expect(service.changeType.mock.calls.flat()).toEqual(['other', 'eSignature', 'other', 'normal']);
    // Both type changes reach the service, but just the move to a document publishes an event.
    expect(published('attachment:moved')).toMatchObject([{ guid: 'other', attachmentInfo: {} }]);
    expect([service.setDeadline.mock.calls, service.progress.mock.lastCall]).toEqual([[], [['other']]]);
  });
});
