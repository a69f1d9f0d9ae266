import { provide } from '#app/App';
import { ModuleNames } from '#app/routing/route';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { attachmentsInfoSlice } from '#model/files/attachmentsInfo';
import { afterFirstRows } from '#view/afterFirstRows';
import { registerModule } from '#view/modules';
import { tellUnloaded } from '#view/onRefusal';
import type { attachmentManager } from '#widgets/files/attachmentManager';
import type { tileSlineInManager } from '#widgets/tile-menu/tileSlineInManager';
import { AttachmentsListManager } from './AttachmentsListManager';
import { onCreateTempFileField } from './fileChooser';

declare module '#app/App' {
  interface Application {
    attachmentsListManager: AttachmentsListManager;
    /** Absent until the first list has loaded. Code that needs it earlier imports it. */
    attachmentManager?: typeof attachmentManager;
    /** Likewise. */
    tileSlineInManager?: typeof tileSlineInManager;
  }
}

async function loadManager(): Promise<typeof attachmentManager> {
  const { attachmentManager } = await import('#widgets/files/attachmentManager');
  provide({ attachmentManager });
  return attachmentManager;
}

/** Also loads the row menus, so that the first one opens without a delay. */
async function loadRowActions(): Promise<void> {
  const [{ tileSlineInManager }] = await Promise.all([
    import('#widgets/tile-menu/tileSlineInManager'),
    import('#widgets/tile-menu/tileMenu'),
  ]);
  provide({ tileSlineInManager });
}

async function preview(guid: string, password?: string): Promise<void> {
  const manager = await loadManager().catch(tellUnloaded);
  manager?.onPreviewAttachmentCall(guid, password);
}

/** Starts the attachment slice, the file chooser and the Files module. Returns a function that stops them. */
export function startFiles(): () => void {
  addSlices({ attachmentsInfo: attachmentsInfoSlice });
  registerModule(ModuleNames.Files, {
    list: async () => (await import('./list/FileListController')).FileListController,
    items: { '*': async () => (await import('./view/FileViewController')).FileViewController },
  });
  const manager = new AttachmentsListManager();
  provide({ attachmentsListManager: manager });
  vent.on('attachments:choose:files', onCreateTempFileField, manager);
  vent.on('preview:attachment', (guid) => void preview(guid), manager);
  vent.on('preview:attachment:limit', (guid, _container, password) => void preview(guid, password), manager);
  const stopPreload = afterFirstRows(async () => void (await Promise.all([loadManager(), loadRowActions()])));
  return () => {
    stopPreload();
    manager.destroy();
  };
}
