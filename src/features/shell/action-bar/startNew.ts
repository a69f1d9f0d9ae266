import { App } from '#app/App';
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
    /** For a new message: the rows selected when it was started, and the module they belong to. */
    checkedList?: { list: string[]; count: number };
    checkedHashData?: Record<string, ListItem>;
    lastRoute?: string | null | undefined;
    /** Opens the new message with the file picker showing. */
    uploadAttachment?: boolean;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** Opens the native file chooser for the message being composed. */
    'attachments:choose:files': [kind: 'normal' | 'esignature'];
    /** Opens the QR code scanner. */
    'click:scan:qr:code': [];
    /** Resets the document audit screen. */
    'click:new:audit': [];
  }
}

const { Messages, ESignatures, Campaigns, Apps } = ModuleNames;
/** Route parts that close the open item and its tracking sheet. */
const list = { action: null, guid: null, subAction: null };

/** The compose route: in the current module if it is a connected mailbox, otherwise in secure messages. */
function newMessageRoute(module: string | null | undefined, connected: readonly ModuleLetter[]): RouteRecord {
  const start = { ...list, action: ModuleAction.Compose };
  const mailbox = connected.find((account) => account === module);
  if (mailbox || module === Messages) return { ...start, module };
  const { byName, default: first } = Folders[Messages]!;
  return { ...start, module: Messages, folder: byName[first] };
}

/** Opens compose with the selected rows: files become attachments, contacts become recipients. */
function composeWithTicked(connected: readonly ModuleLetter[], options?: RouteOptions): void {
  vent.pub('pdfviewer:close');
  // the default applies when no list is subscribed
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

/** The click handlers of the New menu. */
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
    // must be synchronous: browsers open the file chooser only during a user gesture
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
