import { vent } from '#base/bus';
import type { UIAttachment } from '#model/files/UIAttachment';
import { type MovedAttachment, Upload, type UploadFileRecord } from '#model/files/Upload';
import { tellRefusal } from '#view/onRefusal';
import { whenPreCreated } from './addFile';
import { applyDefaultDeadline, changeType } from './documents';
import { checkProgress } from './transfer/serverCheck';

/** Makes a file a document for signature, or a plain file again, as the tile's `signable` says. */
export async function moveFile(tile: UIAttachment): Promise<void> {
  const record = Upload.recordOf(tile.dataFileGuid);
  if (record) await moveUpload(record, tile);
  else if (tile.guid) {
    void move(tile.guid, tile);
    vent.pub('progress:singleattachment', tile.guid);
  }
}

async function moveUpload(record: UploadFileRecord, { attachmentInfo: _, ...tile }: UIAttachment): Promise<void> {
  const wasSignable = record.signable;
  record.signable = tile.signable === true;
  await whenPreCreated(record);
  let isMoved = false;
  if (record.attachmentGuid && !record.deleted) {
    const moving = move(record.attachmentGuid, { ...tile, canPreview: true, isDraft: true });
    void checkProgress(record);
    isMoved = await moving;
  }
  if (!isMoved) record.signable = wasSignable;
}

/** Resolves with whether the service has changed the type. */
async function move(attachmentGuid: string, tile: MovedAttachment): Promise<boolean> {
  const { responseStatus } = await changeType(attachmentGuid, tile.signable === true);
  if (responseStatus) {
    tellRefusal(responseStatus);
    return false;
  }
  if (tile.signable) {
    const deadline = await applyDefaultDeadline(attachmentGuid);
    vent.pub('attachment:moved', tile);
    if (deadline) vent.pub('attachment:set:deadline', attachmentGuid, deadline);
  }
  return true;
}
