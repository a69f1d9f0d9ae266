import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { getAttachmentsInfo, selectAttachment } from '#model/files/attachmentsInfo';
import { fileChangesOf } from '#model/files/FileChanges';
import type { UIAttachment } from '#model/files/UIAttachment';
import { type Failure, hasAnswered } from '#service/transport/answer';
import { tellRefusal } from '#view/onRefusal';
import { linkStoredFile, unlinkStoredFile } from '#widgets/files/draft/storedFiles';
import type { Sheet } from '../Sheet';

interface Tick {
  guid: string;
  isSelected: boolean;
}

/**
 * Links a parent's file to the draft or unlinks it. Requests for one file go one after the other, and the last tick
 * wins. After a refusal the tick is set back, so that it always tells whether the file is sent.
 */
export const doCheckLinkAttachment = (sheet: Sheet, tick: Tick): Promise<boolean> =>
  fileChangesOf(sheet.draft?.guid).add(applyTick(sheet, tick));

/** Resolves with false if the tick had to be set back. */
async function applyTick(sheet: Sheet, { guid, isSelected }: Tick): Promise<boolean> {
  const { draft } = sheet;
  if (!draft?.guid) return true;
  const { links, linkInTurn, guid: messageGuid } = draft;
  const isUnderWay = links.has(guid);
  links.set(guid, isSelected);
  if (isUnderWay) return true;

  let isLinked = !isSelected;
  let failure: Failure | undefined;
  while (!failure && links.get(guid) !== isLinked) {
    failure = await linkInTurn(() => (isLinked ? unlinkStoredFile : linkTwice)(messageGuid, guid));
    if (!failure) isLinked = !isLinked;
  }
  const isAsWished = links.get(guid) === isLinked;
  links.delete(guid);
  if (sheet.openDraft !== draft) return true;

  selectAttachment(guid, isLinked);
  if (!failure || isAsWished) return true;
  const { TITLE, TEXT } = Locale.Attachment.ERROR_LINK_FORWARD;
  if (isLinked || !hasAnswered(failure)) tellRefusal(failure.responseStatus);
  else vent.pub('alert:event', { title: TITLE, text: TEXT });
  return false;
}

/** The files of the answered or forwarded message. */
export const parentFiles = (): UIAttachment[] =>
  getAttachmentsInfo().current.filter(({ isForward, isReply }) => isForward || isReply);

/** Links every ticked file of the parent, and unlinks the others. */
export function doCheckLinkAttachments(sheet: Sheet): void {
  for (const file of parentFiles()) void doCheckLinkAttachment(sheet, file);
}

/** Tries twice. */
const linkTwice = async (messageGuid: string, guid: string) =>
  (await linkStoredFile(messageGuid, guid)) && linkStoredFile(messageGuid, guid);
