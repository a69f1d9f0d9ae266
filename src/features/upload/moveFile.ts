import { vent } from '#base/bus';
import { fileChangesOf } from '#model/files/FileChanges';
import type { UIAttachment } from '#model/files/UIAttachment';
import { type MovedAttachment, Upload, type UploadFileRecord } from '#model/files/Upload';
import { tellRefusal } from '#view/onRefusal';
import { storeType } from '#widgets/files/draft/storedFiles';
import { applyDefaultDeadline } from './documents';
import { sessionSignal } from './request';
import { checkProgress } from './transfer/serverCheck';

/**
 * Makes a file a document for signature, or a plain file again, as the tile's `signable` says. Resolves with false if
 * the service has refused.
 */
export async function moveFile(tile: UIAttachment): Promise<boolean> {
  const record = Upload.recordOf(tile.dataFileGuid);
  if (record) return moveUpload(record, tile);
  if (!tile.guid) return true;
  const moving = fileChangesOf().run(tile.guid, () => move(tile.guid, tile));
  vent.pub('progress:singleattachment', tile.guid);
  return moving;
}

async function moveUpload(record: UploadFileRecord, { attachmentInfo: _, ...tile }: UIAttachment): Promise<boolean> {
  const wasSignable = record.signable;
  record.signable = tile.signable === true;
  return fileChangesOf(record.messageGuid).run(record.dataFileGuid, async () => {
    // removed, or failed before the draft had it
    if (!record.attachmentGuid || record.deleted) return true;
    const moving = move(record.attachmentGuid, { ...tile, canPreview: true, isDraft: true });
    void checkProgress(record);
    const isMoved = await moving;
    if (!isMoved) record.signable = wasSignable;
    return isMoved;
  });
}

/** Resolves with whether the service has changed the type. */
async function move(attachmentGuid: string, tile: MovedAttachment): Promise<boolean> {
  const failure = await storeType({ attachmentGuid, signal: sessionSignal() }, tile.signable === true);
  if (failure) {
    tellRefusal(failure.responseStatus);
    return false;
  }
  if (tile.signable) {
    const deadline = await applyDefaultDeadline(attachmentGuid);
    vent.pub('attachment:moved', tile);
    if (deadline) vent.pub('attachment:set:deadline', attachmentGuid, deadline);
  }
  return true;
}
