/*
 * Prepares file records for the attachment lists and publishes them on the bus, then asks for a
 * progress display of those not yet completed. A null list is published as an empty one.
 */
import { isInDrafts } from '#app/routing/currentRoute';
import { vent } from '#base/bus';
import { isDocument } from '#model/files/fileLook';
import type { ComposeAttachment } from '#model/messages/ComposeOptions';
import { forReading } from '../message/listMessageFiles';
import type { Sheet } from '../Sheet';

/** Hands the files of the draft or its parent to the lists. Only the kind "compose" can be edited. */
export function listDraftFiles(
  sheet: Sheet,
  records: readonly ComposeAttachment[] | null,
  kind?: 'compose' | 'message',
  fyeoPassword = '',
  isLocked = false,
): void {
  const { guid, action } = sheet.draft ?? {};
  const files = records ?? [];
  const readonly = kind !== 'compose';
  const isForward = action === 'forward';
  // A stored tick wins. Without one, a forward's files start ticked and a reply's don't.
  const attachments = files.map((file) => ({
    ...(readonly ? forReading(file) : file),
    isForward,
    isReply: action === 'reply' || action === 'replyAll' || file.isReply === true,
    isSelected: file.isSelected ?? isForward,
  }));
  const model = { attachments, messageStatus: 'Draft' as const, isLocked };
  vent.pub('render:attachments', { messageGuid: guid, model, readonly, fyeoPassword });
  if (files.some(isDocument)) sheet.fold('ESIGNATURE', false);
  // Read-only files get progress only in the drafts folder, whereas files of the kind "compose"
  // get it anywhere.
  if (readonly && !isInDrafts()) return;
  for (const { guid, status } of files.toReversed())
    if (status !== 'Completed') vent.pub('progress:singleattachment', guid);
}
