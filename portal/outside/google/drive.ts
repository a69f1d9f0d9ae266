import type { GoogleDriveFile, GoogleDriveListing } from '#model/mail/google';
import { Bytes, type Call, Refusal, type Routes } from '../../routes.ts';
import type { DriveItem, Mailbox } from '../Mailbox.ts';
import { accountOf, found, pageOf } from './wire.ts';

const root: DriveItem = { id: 'root', name: 'My Drive', modified: new Date(0).toISOString() };

const mimeTypeOf = ({ type }: DriveItem) => type ?? 'application/vnd.google-apps.folder';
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

export const driveRoutes: Routes = {
  'GET /drive/v3/files': (call): GoogleDriveListing => {
    const mailbox = accountOf(call, 'drive');
    const hasFolders = !call.query.get('q')?.includes('mimeType!=');
    const wanted = mailbox.files.filter(({ data }) => data || hasFolders);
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
  /** Sends the stored bytes under the requested type, without converting them. */
  'GET /drive/v3/files/{id}/export': (call) => {
    const item = itemOf(accountOf(call, 'drive'), call);
    if (!isNative(item) || !item.data) throw new Refusal('fileNotExportable', 'Only documents can be exported.', 403);
    return new Bytes(item.data, call.query.get('mimeType') ?? undefined);
  },
};
