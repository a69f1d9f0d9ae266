import { vent } from '#base/bus';
import { getAttachmentsInfo } from '#model/files/attachmentsInfo';
import { fileChangesOf, forgetFileChanges } from '#model/files/FileChanges';
import { Upload, type UploadFileRecord } from '#model/files/Upload';
import { afterFirstRows } from '#view/afterFirstRows';
import { registerPagePart } from '#view/modules';
import { tellUnloaded } from '#view/onRefusal';
import { isUploaded } from './bar/progressOf';
import { closeMessage, failRecord, forgetRecords, openMessage, takeChosenFile, takeFetchedFile } from './records';

type Engine = typeof import('./engine');

/** Cached so that, once the engine has loaded, a request is handled inside its publish. */
let engine: Engine | undefined;

async function withEngine<Result>(use: (engine: Engine) => Result): Promise<Awaited<Result>> {
  engine ??= await import('./engine');
  return await use(engine);
}

/** The record exists at once, because the attachment list looks it up during the same publish. */
function upload(record: UploadFileRecord, start: (engine: Engine) => Promise<boolean>): void {
  const onFailure = () => {
    failRecord(record);
    return false;
  };
  void fileChangesOf(record.messageGuid).add(withEngine(start).catch(onFailure), record.dataFileGuid);
}

/** Registers the change at once, although the engine may have to load first. */
function change(messageGuid: string | undefined, make: (engine: Engine) => Promise<boolean>): void {
  const onFailure = (error: unknown) => {
    tellUnloaded(error);
    return false;
  };
  void fileChangesOf(messageGuid).add(withEngine(make).catch(onFailure));
}

function endUploads(): void {
  engine?.stop();
  forgetRecords();
  forgetFileChanges();
}

/** Subscribes the upload engine and registers the progress bar. Returns a function that stops all uploads. */
export function startUpload(): () => void {
  const context = {};
  const on: typeof vent.on = (name, handler) => vent.on(name, handler, context);

  on('add:attachment', (file) => {
    const record = takeChosenFile(file);
    upload(record, ({ uploadChosenFile }) => uploadChosenFile(record));
  });
  for (const event of ['upload:base64:attachment', 'upload:file:attachment'] as const)
    on(event, (source) => {
      const record = takeFetchedFile(source);
      upload(record, ({ uploadFetchedFile }) => uploadFetchedFile(record, source));
    });
  on('remove:attachment', (guid) => change(Upload.recordOf(guid)?.messageGuid, ({ removeFile }) => removeFile(guid)));
  on('remove:attachment:by:message:guid', (guid) => change(guid, ({ removeFilesOf }) => removeFilesOf(guid)));
  on('move:attachment', (file) =>
    change(Upload.recordOf(file.dataFileGuid)?.messageGuid, ({ moveFile }) => moveFile(file)),
  );

  on('progress:attachment', () => withEngine(({ checkAllProgress }) => checkAllProgress()));
  on('progress:singleattachment', (guid) => withEngine(({ follower }) => follower.queryOnce(guid)));
  on('progress:attachment:loop', (guid) => withEngine(({ follower }) => follower.follow(guid)));
  on('progress:loop:check', () => engine?.follower.checkSoon());
  on('get:all:attachments:complete', (answer) => answer(getAttachmentsInfo().all.every(isUploaded)));

  on('set:upload:message:guid', openMessage);
  on('end:upload:message', closeMessage);
  on('view:compose:on:send:message:success', () => {
    if (Upload.msgGuid) void engine?.nameSentMessage(Upload.msgGuid);
  });
  on('session:end', endUploads);

  registerPagePart(
    'upload-progress-container',
    async () => (await import('./bar/PopupProgressPresenter')).PopupProgressPresenter,
  );
  const cancelPreload = afterFirstRows(() => withEngine(() => {}));
  return () => {
    cancelPreload();
    vent.destroy(context);
    endUploads();
  };
}
