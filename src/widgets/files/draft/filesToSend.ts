// Before a message is sent, the files of the stored draft are compared with those on the screen.
import type { AlertOptions } from '#app/alert';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { getAttachmentsInfo } from '#model/files/attachmentsInfo';
import { isDocument } from '#model/files/fileLook';
import type { UIAttachment } from '#model/files/UIAttachment';
import { Upload } from '#model/files/Upload';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageRecord } from '#service/messages/MessageRecord';
import { tellRefusal } from '#view/onRefusal';
import { removeStoredFile } from './storedFiles';

/**
 * Deletes what lost answers have left in the draft: a browser repeats the request that adds a file, or the user does,
 * and the first placeholder never gets its bytes. A reopened draft lists it as a file. Another device may be about to send
 * the bytes of one that looks the same, so it is deleted only where this page's own upload has added that file. Call this
 * once the file changes are settled. Resolves with the other files, or with nothing after a refusal.
 */
export async function withoutLeftovers({
  guid: messageGuid,
  attachments: files = [],
}: Pick<MessageRecord, 'guid' | 'attachments'>): Promise<AttachmentRecord[] | undefined> {
  const added = Upload.recordsOf(messageGuid).filter(({ uploadFailed }) => !uploadFailed);
  const isLeftover = ({ guid, status, fileName, fileSize }: AttachmentRecord) =>
    status === 'Created' &&
    !Upload.recordOf(guid) &&
    added.some((record) => record.fileName === fileName && record.totalBytesLength === fileSize);
  const leftovers = files.filter(isLeftover);
  const removals = leftovers.map(({ guid }) => removeStoredFile(messageGuid, guid));
  const failure = (await Promise.all(removals)).find(Boolean);
  if (failure) return void tellRefusal(failure.responseStatus);
  for (const { guid } of leftovers) vent.pub('attachment:removed', guid);
  return files.filter((file) => !isLeftover(file));
}

/**
 * The alert if the service would send other files than the screen shows, as after a change in another window or one
 * whose answer was lost. `list` then puts the stored ones on the screen.
 */
export function findDifference(files: readonly AttachmentRecord[], list: () => void): AlertOptions | undefined {
  const shown = getAttachmentsInfo().current.filter(isPartOfDraft);
  const storedAs = (tile: UIAttachment) => files.find(({ guid }) => isSameGuid(guid, Upload.findGuid(tile)));
  const isOutdated = (tile: UIAttachment) => {
    const file = storedAs(tile);
    return !file || isDocument(file) !== isDocument(tile);
  };
  if (files.length === shown.length && !shown.some(isOutdated)) return undefined;

  list();
  // the tiles of this page's uploads do not change with the list
  for (const tile of shown) {
    const file = storedAs(tile);
    if (!file) vent.pub('attachment:removed', tile.guid);
    else if (isOutdated(tile)) vent.pub('attachment:moved', { ...tile, type: file.type, signable: isDocument(file) });
    if (file && isDocument(file)) vent.pub('attachment:set:deadline', file.guid, file.eSignatureDeadline);
  }
  const { TITLE, TEXT } = Locale.Compose.FILES_CHANGED;
  return { title: TITLE, text: TEXT };
}

/** Whether the user sees the file as part of the message. One that has failed before the draft had it is not. */
function isPartOfDraft(tile: UIAttachment): boolean {
  const record = Upload.recordOf(tile.guid);
  return tile.isSelected && (!record || record.attachmentGuid !== undefined);
}
