/*
 * Answers Google Drive requests from a mailbox's files: listing, details, download and export.
 * Items are found by id and described in Google's format, while content leaves by one of two
 * routes. Ordinary files are downloaded, and Google's own document types are exported.
 */
import type { GoogleDriveFile, GoogleDriveListing } from '#model/mail/google';
import { Bytes, type Call, Refusal, type Routes } from '../../routes.ts';
import type { DriveItem, Mailbox } from '../Mailbox.ts';
import { accountOf, found, pageOf } from './wire.ts';

/**
 * It isn't among the mailbox's files, so listings leave it out, but it can be requested by id.
 * `driveFile` recognizes it by identity, so it must stay this one object.
 */
const root: DriveItem = { id: 'root', name: 'My Drive', modified: new Date(0).toISOString() };

const script = 'application/vnd.google-apps.script';

const mimeTypeOf = ({ type }: DriveItem) => type ?? 'application/vnd.google-apps.folder';
/**
 * Folders count as native too, because an item without a type gets the folder type. They therefore
 * have no size and can't be downloaded.
 */
const isNative = (item: DriveItem) => mimeTypeOf(item).startsWith('application/vnd.google-apps.');
const itemOf = ({ files }: Mailbox, { params }: Call) => found([root, ...files].find(({ id }) => id === params.id));

const driveFile = ({ owner }: Mailbox, item: DriveItem): GoogleDriveFile => ({
  id: item.id,
  name: item.name,
  mimeType: mimeTypeOf(item),
  modifiedTime: item.modified,
  size: isNative(item) ? undefined : `${item.data?.length}`,
  owners: [{ displayName: owner.name }],
  parents: item === root ? undefined : [item.parentId ?? root.id],
});

/** The conditions of a search that this service knows. Without any, Google also lists folders and what is in the trash. */
const conditions = new Map<string, (item: DriveItem) => boolean>([
  ["mimeType!='application/vnd.google-apps.folder'", ({ data }) => data !== undefined],
  ['trashed=false', ({ isTrashed }) => !isTrashed],
]);

/**
 * A condition must match a known one to the letter; a different spacing is refused rather than
 * ignored.
 */
function meets(item: DriveItem, condition: string): boolean {
  const check = conditions.get(condition);
  if (!check) throw new Refusal('invalid', `Invalid value of "q": ${condition}`);
  return check(item);
}

export const driveRoutes: Routes = {
  'GET /drive/v3/files': (call): GoogleDriveListing => {
    const mailbox = accountOf(call, 'drive');
    // A query that joins the two known conditions with " and " gives two checks, and an item must
    // pass both. Without a query the list is empty and every item passes.
    const search = call.query.get('q')?.split(' and ') ?? [];
    const wanted = mailbox.files.filter((item) => search.every((condition) => meets(item, condition)));
    const { items, nextPageToken } = pageOf(wanted, call.query, { sizeName: 'pageSize', most: 1000 });
    return { files: items.map((item) => driveFile(mailbox, item)), nextPageToken };
  },
  'GET /drive/v3/files/{id}': (call) => {
    const mailbox = accountOf(call, 'drive');
    const item = itemOf(mailbox, call);
    if (call.query.get('alt') !== 'media') return driveFile(mailbox, item);
    if (isNative(item)) throw new Refusal('fileNotDownloadable', 'Only binary content can be downloaded.', 403);
    return new Bytes(item.data!, item.type);
  },
  /** Sends the stored bytes under the requested type, without converting them. A script has only one. */
  'GET /drive/v3/files/{id}/export': (call) => {
    const item = itemOf(accountOf(call, 'drive'), call);
    // The data check is what refuses folders, since they pass as native.
    if (!isNative(item) || !item.data) throw new Refusal('fileNotExportable', 'Only documents can be exported.', 403);
    const type = call.query.get('mimeType') ?? undefined;
    // Leaving out `mimeType` is refused for a script as well, because undefined isn't its one
    // export type.
    if (item.type === script && type !== `${script}+json`)
      throw new Refusal('badRequest', 'The requested conversion is not supported.');
    return new Bytes(item.data, type);
  },
};
