/*
 * Serves a mailbox's files as Graph drives: the personal one and the libraries of one fixed site.
 * Files and folders lie in one flat list, where libraryId and parentId give an item its place. No
 * libraryId means the personal drive, and no parentId means the root. itemRecord turns items into
 * records and gives each file the download address that downloadRoutes answers.
 */
import type * as Graph from '@microsoft/microsoft-graph-types';
import type { OutlookDriveItem } from '#model/mail/outlook';
import { attached, Bytes, type Call, Refusal, type Routes } from '../../routes.ts';
import type { DriveItem, Mailbox } from '../Mailbox.ts';
import { byId, drivePaging, found, type GraphRoutes, pageOf } from './wire.ts';

const personalDrive = { id: 'personal', name: 'OneDrive', driveType: 'business' } satisfies Graph.Drive;

/**
 * The routes below answer with this site whatever id the path names.
 */
const site = {
  id: 'acme.sharepoint.example,1,1',
  displayName: 'Acme Advisers',
  siteCollection: { hostname: 'acme.sharepoint.example' },
} satisfies Graph.Site;

const libraryRecords = ({ libraries }: Mailbox): Graph.Drive[] =>
  libraries.map((library) => ({ ...library, driveType: 'documentLibrary' }));

function itemRecord({ files, owner }: Mailbox, { origin }: Call, item: DriveItem): OutlookDriveItem {
  // An item at the top of library L gets the parent "L-root", the id that the drive's root route
  // gives too. In the personal drive it is "personal-root". The parent's default uses libraryId,
  // so that must be unpacked first.
  const { id, name, data, type, libraryId = personalDrive.id, parentId = `${libraryId}-root` } = item;
  const downloadUrl = `${origin}/outside/graph/download/${encodeURIComponent(id)}`;
  // Data makes an item a file. Without it, the item is a folder of size 0 that counts its direct
  // children only.
  return {
    id,
    name,
    size: data?.length ?? 0,
    lastModifiedDateTime: item.modified,
    createdBy: { user: { displayName: owner.name } },
    parentReference: { driveId: libraryId, id: parentId },
    ...(data
      ? { file: { mimeType: type }, '@microsoft.graph.downloadUrl': downloadUrl }
      : { folder: { childCount: files.filter((file) => file.parentId === id).length } }),
  };
}

/** The children of the `item` in the path, or of the root, of the `drive` in the path, or of the personal drive. */
function listChildren(mailbox: Mailbox, call: Call) {
  const { drive, item } = call.params;
  // The results of these two lookups are dropped, as they serve only to check the ids in the path.
  if (drive) byId(mailbox.libraries, drive);
  if (item) byId(mailbox.files, item);
  // Parameters missing from the path are undefined, just like the fields of an item in the
  // personal drive or at the root, so one comparison covers all four kinds of path.
  const children = mailbox.files.filter(({ libraryId, parentId }) => libraryId === drive && parentId === item);
  // The path for the paging mirrors the request: item 7 alone gives "me/drive/items/7/children",
  // and library L alone gives "drives/L/root/children".
  const path = `${drive ? `drives/${drive}` : 'me/drive'}/${item ? `items/${item}` : 'root'}/children`;
  const records = children.map((child) => itemRecord(mailbox, call, child));
  return pageOf(call, path, records, drivePaging);
}

const contentOf = ({ name, data, type }: DriveItem) => new Bytes(found(data), type, attached(name));

export const driveRoutes: GraphRoutes = {
  'GET /me/drive': () => personalDrive,
  'GET /me/drive/root/children': listChildren,
  'GET /me/drive/items/{item}': (mailbox, call) => itemRecord(mailbox, call, byId(mailbox.files, call.params.item)),
  'GET /me/drive/items/{item}/children': listChildren,
  'GET /me/drive/items/{item}/content': ({ files }, { params }) => contentOf(byId(files, params.item)),
  'GET /drives/{drive}/root': ({ libraries }, { params }) => ({
    id: `${byId(libraries, params.drive).id}-root`,
    name: 'root',
    folder: {},
  }),
  'GET /drives/{drive}/content': () => {
    throw new Refusal('invalidRequest', 'Only a file has content.');
  },
  'GET /drives/{drive}/root/children': listChildren,
  'GET /drives/{drive}/items/{item}': (mailbox, call) =>
    itemRecord(mailbox, call, byId(mailbox.files, call.params.item)),
  'GET /drives/{drive}/items/{item}/children': listChildren,
  'GET /sites/{site}': () => site,
  'GET /sites/{site}/items': () => ({ value: [] }),
  'GET /sites/{site}/drive': (mailbox) => found(libraryRecords(mailbox)[0]),
  'GET /sites/{site}/drives': (mailbox) => ({ value: libraryRecords(mailbox) }),
};

/** A download address needs no token: its random id is the secret. */
export const downloadRoutes: Routes = {
  'GET /download/{item}': ({ world, params }) => {
    // No token names a mailbox here, so the files of all mailboxes are searched, and item ids must
    // be unique across them.
    const files = [...world.outside.mailboxes.values()].flatMap((mailbox) => mailbox.files);
    return contentOf(byId(files, params.item));
  },
};
