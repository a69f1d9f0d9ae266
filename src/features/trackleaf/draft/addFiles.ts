import { App } from '#app/App';
import type { SharedFile } from '#app/platform/Device';
import { vent } from '#base/bus';
import { admit, type Section } from '#widgets/files/draft/admit';
import type { Sheet } from '../Sheet';

const chooserId = 'sheet-file-chooser';

/** Uploads the files that the section takes, once the secure message exists. An unencrypted compose turns secure. */
export function addFiles(sheet: Sheet, files: readonly SharedFile[], section: Section): void {
  const draft = sheet.openDraft;
  if (!draft) return;
  const admitted = admit(files, section);
  if (admitted.length === 0) return;
  sheet.fold(section, false);
  draft.mode.withMessage(() => {
    for (const file of admitted) vent.pub('add:attachment', file);
  });
}

/** Opens the system's file chooser. Must be called within a user gesture. */
export function chooseFiles(sheet: Sheet, section: Section): void {
  const draft = sheet.openDraft;
  document.getElementById(chooserId)?.remove();
  // a new input each time, so that the same file can be chosen again; iOS reports no change of a detached one
  const input = document.createElement('input');
  Object.assign(input, { id: chooserId, type: 'file', multiple: true, hidden: true });
  input.addEventListener('change', () => {
    input.remove();
    vent.pub('trigger:close:modal:window');
    if (sheet.openDraft === draft) addFiles(sheet, [...(input.files ?? [])], section);
  });
  document.body.append(input);
  input.click();
}

/** Attaches the files that were shared into the phone app. Without an open draft they wait for the next one. */
export function addSharedFiles(sheet: Sheet): void {
  if (sheet.openDraft) addFiles(sheet, App.Device.tempFiles?.splice(0) ?? [], 'FILE');
}
