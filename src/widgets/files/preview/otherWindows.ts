import { App } from '#app/App';
import { extension } from '#app/platform/extension';
import { ModuleNames } from '#app/routing/route';
import { bareGuid } from '#base/guid';
import { isDocument } from '#model/files/fileLook';
import { windowAddress } from '#service/session/windowAddress';

/** A service record, a list row or the record of a tile. */
interface AnyFile {
  guid: string;
  type?: string;
  isEsignature?: boolean;
}

/** Opens this portal in single mode in a new window. */
export function openSingleMode(route: string): void {
  window.open(windowAddress(route, { sm: '1' }), '_blank', 'noopener');
}

export function viewInSingleMode({ guid, type = '', isEsignature }: AnyFile): void {
  const module = isEsignature || isDocument({ type }) ? ModuleNames.ESignatures : ModuleNames.Files;
  openSingleMode(`${module}/a/v/${bareGuid(guid)}`);
}

/** Asks the browser extension, and the page that holds its frame, to show the file. */
export function postViewAttachment({ guid, type, isEsignature }: AnyFile): void {
  const attachment = {
    msgGuid: App.Globals.route?.guid,
    Pencode: App.getPref().penCode,
    guid: bareGuid(guid),
    type: type ?? (isEsignature ? 'esignature' : 'normal'),
  };
  extension()?.sendMessage({ command: 'viewFiles', attachment });
  window.parent.postMessage({ type: 'viewFiles', attachment }, '*');
}
