import { App } from '#app/App';
import { ModuleNames, type RouteOptions } from '#app/routing/route';
import { vent } from '#base/bus';
import { bareGuid, isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import type { ComposeAttachment } from '#model/messages/ComposeOptions';
import type { AttachmentOptions, AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageRecord } from '#service/messages/MessageRecord';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { askRenewing } from '#service/transport/ask';
import { tellRefusal } from '#view/onRefusal';
import { linkStoredFile } from '#widgets/files/draft/storedFiles';
import type { DOZCompose } from '../draft/DOZCompose';

/** The draft's files, which are ticked, followed by those of its parent that it does not carry. */
export function mergeFiles(
  own: readonly AttachmentRecord[],
  ofParent: readonly AttachmentRecord[],
): ComposeAttachment[] {
  const isAmong = (files: readonly AttachmentRecord[], file: AttachmentRecord) =>
    files.some(({ guid }) => isSameGuid(guid, file.guid));
  return [
    ...own.map((file) => ({ ...file, isSelected: true, ...(isAmong(ofParent, file) && { isReply: true }) })),
    ...ofParent.filter((file) => !isAmong(own, file)).map((file) => ({ ...file, isSelected: false, isReply: true })),
  ];
}

/** Hands the files to the sheet, which puts them into every list on screen. */
export function listFiles({ draft }: DOZCompose, files: readonly ComposeAttachment[]): void {
  vent.pub('view:trackleaf:module:list:attachments', files.length > 0 ? files : null, 'compose', draft.fyeoPassword);
}

/** Saves the draft and links stored files to it. Only the file lists are read again: what was typed stays. */
export const linkAttachments = (compose: DOZCompose, attachmentGuids: readonly string[]): Promise<boolean> =>
  compose.files.add(saveAndLink(compose, attachmentGuids));

/** Resolves with whether the screen now lists all the files. A send waits for this. */
async function saveAndLink(compose: DOZCompose, attachmentGuids: readonly string[]): Promise<boolean> {
  const { guid: messageGuid, fyeoPassword: password } = compose.draft;
  await compose.saveDraft();
  const links = await Promise.all(attachmentGuids.map((guid) => linkStoredFile(messageGuid, guid)));
  const stored = await askRenewing<MessageRecord>((callback) =>
    ServiceMessage.getMessage({ messageGuid, password }, callback),
  );
  if (compose.isClosed) return true;

  const refusal = [...links, stored].find((answer) => answer?.responseStatus)?.responseStatus;
  if (refusal) tellRefusal(refusal);
  if (!stored.responseStatus) listFiles(compose, mergeFiles(stored.attachments ?? [], compose.draft.parentAttachment));
  // in a reply's route the guid names the parent, so only a new message takes its own
  if (!App.Globals.route?.guid && compose.route.module === ModuleNames.Messages)
    App.setRoute({ guid: bareGuid(messageGuid) });
  return !refusal;
}

interface FileRow {
  subject?: string;
  fileName?: string;
  attachmentOptions?: AttachmentOptions;
}

/** Attaches the rows that were ticked in Files or among the documents. Protected files are refused by name. */
export async function attachTickedFiles(compose: DOZCompose, options: RouteOptions): Promise<void> {
  const { lastRoute, checkedHashData = {} } = options;
  if (lastRoute !== ModuleNames.Files && lastRoute !== ModuleNames.ESignatures) return;
  const rows = Object.entries(checkedHashData as Record<string, FileRow>);
  const ofType = (type: string) => rows.filter(([, row]) => row.attachmentOptions?.fyeoType === type);

  const refused = [...ofType('UniquePassword'), ...ofType('AccountPassword')];
  if (refused.length > 0) {
    const { TITLE, MESSAGE } = Locale.Compose.PASSWORD_REQUIRE_FILE_ATTACH;
    const names = refused.map(([, { subject, fileName }]) => subject ?? fileName);
    vent.pub('alert:event', { title: TITLE, text: [MESSAGE, ...names].join('\n') });
  }

  const guids = ofType('Disabled').map(([guid]) => guid);
  if (guids.length === 0) return;
  vent.pub('show:main:page:loader', Locale.ViewCompose.ATTACH_SECURE_FILE_MESSAGE);
  await linkAttachments(compose, guids);
  // a send that has waited for the files has taken the loader over
  if (compose.draft.phase !== 'sending') vent.pub('hide:main:page:loader');
}
