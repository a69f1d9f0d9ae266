import { App } from '#app/App';
import '#app/Globals';
import {
  Folders,
  ModuleAction,
  type ModuleLetter,
  ModuleNames,
  type RouteOptions,
  type RouteRecord,
} from '#app/routing/route';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { escapeHtml } from '#base/html/markup';
import type { ListItem } from '#list/rows/ListItem';
import { Locale } from '#locale/Locale';
import { connectedAccounts } from '../accounts/connectedAccounts';
import type { NewEntry } from './newMenu';

declare module '#app/routing/route' {
  interface RouteOptions {
    /** For a new message: the rows that were ticked when it was begun, and the module of their list. */
    checkedList?: { list: string[]; count: number };
    checkedHashData?: Record<string, ListItem>;
    lastRoute?: string | null | undefined;
    /** A new message opens with the choice of its files. */
    uploadAttachment?: boolean;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** Opens the device's own choice of files, for the message that is being written. */
    'attachments:choose:files': [kind: 'normal' | 'esignature'];
    /** Opens the camera to read a code. */
    'click:scan:qr:code': [];
    /** The audit of a document starts afresh. */
    'click:new:audit': [];
  }
}

const { Messages, ESignatures, Campaigns, Apps } = ModuleNames;
/** No item, and no sheet beside it. */
const list = { action: null, guid: null, subAction: null };

/** New messages are written in the mailbox on screen while its account is connected, else among the secure messages. */
export function newMessageRoute(module: string | null | undefined, connected: readonly ModuleLetter[]): RouteRecord {
  const start = { ...list, action: ModuleAction.Compose };
  const mailbox = connected.find((account) => account === module);
  if (mailbox || module === Messages) return { ...start, module };
  const { byName, default: first } = Folders[Messages]!;
  return { ...start, module: Messages, folder: byName[first] };
}

/** Takes the ticked rows along: files go with the message, and people receive it. */
function composeWithTicked(connected: readonly ModuleLetter[], options?: RouteOptions): void {
  vent.pub('pdfviewer:close');
  // where there is no list, nobody answers
  let checkedList: RouteOptions['checkedList'] = { list: [], count: 0 };
  vent.pub('list:checked:request', (ticked) => {
    checkedList = ticked;
  });
  const { hashList } = store.getState().currentList;
  const rows = checkedList.list.flatMap((key) => {
    const row = hashList.get(key);
    return row ? [[key, row] as const] : [];
  });
  const lastRoute = App.Globals.route?.module;
  const checkedHashData = Object.fromEntries(rows);
  App.setRoute(newMessageRoute(lastRoute, connected), { checkedList, checkedHashData, lastRoute, ...options });
}

/** What the entries of the New menu do. */
export const startNew: Record<NewEntry, () => void> = {
  message: () => composeWithTicked(connectedAccounts(), { forceChange: true }),
  invitation: () => composeWithTicked([]),
  file() {
    const route = newMessageRoute(App.Globals.route?.module, connectedAccounts());
    if (App.portalPermissionsManager.isFilePickerEnabled) {
      App.setRoute(route, { uploadAttachment: true });
      return;
    }
    App.setRoute(route);
    // at once, since browsers open it only during the click
    vent.pub('attachments:choose:files', 'normal');
  },
  document: () => App.setRoute({ ...list, module: ESignatures, folder: ModuleAction.ComposeD }),
  scan() {
    const { BROWSER_TITLE, BROWSER_DESC } = Locale.WebCam;
    if (navigator.mediaDevices) vent.pub('click:scan:qr:code');
    else vent.pub('alert:event', { title: BROWSER_TITLE, message: escapeHtml(BROWSER_DESC) });
  },
  audit() {
    App.setRoute({ ...list, module: ESignatures, folder: ModuleAction.Audit });
    vent.pub('click:new:audit');
  },
  campaign() {
    vent.pub('pdfviewer:close');
    App.setRoute({ ...list, module: Campaigns, folder: null });
  },
  apps() {
    const { byName, default: first } = Folders[Apps]!;
    App.setRoute({ ...list, module: Apps, folder: byName[first], action: ModuleAction.View, guid: 'help' });
  },
};
