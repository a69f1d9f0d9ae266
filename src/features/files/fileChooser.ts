import { App } from '#app/App';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Upload } from '#model/files/Upload';

type Kind = 'normal' | 'esignature';

/** The time that the compose, which opens together with the chooser, is given to render. */
const handOverDelay = 2000;
const retryDelay = 200;
const fieldId = 'temp-file-field';

/** Opens the system's file chooser for the compose that is opening. Must be called within a user gesture. */
export function onCreateTempFileField(kind: Kind): void {
  document.getElementById(fieldId)?.remove();
  const field = document.createElement('input');
  Object.assign(field, { id: fieldId, type: 'file', multiple: true, hidden: true });
  field.addEventListener('change', () => {
    const files = [...(field.files ?? [])];
    if (files.length > 0) setTimeout(() => handOver(files, kind), handOverDelay);
  });
  document.body.append(field);
  field.click();
}

/** Waits until uploads go to the open compose, since until then they would be added to the previous message. */
function handOver(files: File[], kind: Kind): void {
  if (!isComposing()) return;
  if (isDraftReady()) vent.pub(kind === 'normal' ? 'add:attachment:filelist' : 'add:esignature:filelist', files);
  else setTimeout(() => handOver(files, kind), retryDelay);
}

function isComposing(): boolean {
  const { Compose, Reply, ReplyAll, Forward } = ModuleAction;
  return [Compose, Reply, ReplyAll, Forward].some((action) => action === App.Globals.route?.action);
}

function isDraftReady(): boolean {
  let isReady = false;
  vent.pub('get:compose:guid', (guid) => {
    isReady = isSameGuid(guid, Upload.msgGuid || undefined);
  });
  return isReady;
}
