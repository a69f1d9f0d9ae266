import { vent } from '#base/bus';
import { arrayBufferToBase64 } from '#base/bytes';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { Upload } from '#model/files/Upload';
import type { ConnectorAnswer } from '#model/mail/ConnectorAnswer';
import type { DriveDownload, GoogleDriveFile, GoogleDriveListing } from '#model/mail/google';
import { saveFile } from '#service/attachments/saveFile';
import { path } from '#service/transport/path';
import type { ListRequestParams } from '#service/transport/search';
import { countedPage, PageTokens } from '../account/paging';
import { type SearchAnswer, serve } from '../account/serve';
import { tableOf } from '../account/tableOf';
import { type GoogleApi, silentPolicy } from './GoogleApi';
import { defaultPageSize, queryOf, serveList } from './pages';

const native = 'application/vnd.google-apps';
const office = 'application/vnd.openxmlformats-officedocument';

/** What a native Google document is converted to. Any other kind becomes a PDF. */
const exportFormats = tableOf<[mime: string, extension: string]>([
  [`${native}.spreadsheet`, [`${office}.spreadsheetml.sheet`, '.xlsx']],
  [`${native}.drawing`, ['image/jpeg', '.jpg']],
  [`${native}.presentation`, [`${office}.presentationml.presentation`, '.pptx']],
  [`${native}.document`, [`${office}.wordprocessingml.document`, '.docx']],
  [`${native}.script`, [`${native}.script+json`, '.js']],
]);

const fields =
  'nextPageToken,files(id,name,modifiedTime,owners/displayName,viewedByMe,folderColorRgb,parents,size,mimeType,webViewLink,webContentLink)';

/** Where a file's content is read, and the name and type that it then has. */
interface Source {
  guid: string;
  resource: string;
  name: string;
  mime: string;
}

function asStored({ guid, subject, mimeType = '' }: DriveDownload): Source {
  return { guid, resource: path`/files/${guid}?alt=media`, name: subject, mime: mimeType };
}

function asExported({ guid, subject, mimeType = '' }: DriveDownload): Source {
  const [mime, extension] = exportFormats[mimeType] ?? ['application/pdf', '.pdf'];
  return { guid, resource: path`/files/${guid}/export?mimeType=${mime}`, name: subject + extension, mime };
}

/** Google Drive: one flat list of all files, their downloads, and attaching them to a message. */
export class Drive {
  /** Listed files and their folders by id; true while a folder is being read. */
  fileHash = tableOf<GoogleDriveFile | true>();
  private readonly pageTokens = new PageTokens();

  constructor(private readonly api: GoogleApi) {
    const { account } = api;
    serveList(account, 'api:search:google:drive', (request) => this.search(request));
    serve(account, { 'google:get:files': (request) => this.getFiles(request) });
    vent.on('download:google:file', (file) => this.download(asStored(file)), account);
    vent.on('download:export:google:file', (file) => this.download(asExported(file)), account);
    vent.on('upload:google:file', (file) => this.attach(asStored(file)), account);
    vent.on('upload:export:google:file', (file) => this.attach(asExported(file)), account);
  }

  clear(): void {
    this.fileHash = tableOf();
    this.pageTokens.clear();
  }

  private async search({ page = 1, pageSize = defaultPageSize }: ListRequestParams): Promise<SearchAnswer> {
    const listing = await this.getFiles({ page, pageSize }, silentPolicy);
    return listing.error ? listing : countedPage(listing.files ?? [], page, pageSize, Boolean(listing.nextPageToken));
  }

  private async getFiles(
    request: ListRequestParams,
    policy?: typeof silentPolicy,
  ): Promise<ConnectorAnswer<GoogleDriveListing>> {
    const { page = 1, pageSize = defaultPageSize } = request;
    const pageToken = this.pageTokens.get([pageSize], page);
    if (page > 1 && !pageToken) return { files: [] };
    const query = queryOf({ pageSize, pageToken, fields, q: `mimeType!='${native}.folder' and trashed=false` });
    const listing = await this.api.get<GoogleDriveListing>('drive', `/files${query}`, policy);
    if (listing.error) return listing;
    this.pageTokens.setNext([pageSize], page, listing.nextPageToken);
    void this.getParents(listing.files ?? []);
    return listing;
  }

  private async getParents(files: GoogleDriveFile[]): Promise<void> {
    const { fileHash } = this;
    for (const file of files) fileHash[file.id] = file;
    const ids = [...new Set(files.flatMap(({ parents = [] }) => parents))].filter((id) => !fileHash[id]);
    for (const id of ids) fileHash[id] = true;
    const resources = ids.map((id) => path`/files/${id}`);
    const batch = await this.api.groupCall<GoogleDriveFile>('drive', resources);
    for (const [index, id] of ids.entries()) {
      const folder = batch.error ? undefined : batch.data[index];
      if (folder && !folder.error) fileHash[id] = folder;
      else delete fileHash[id];
    }
    vent.pub('google:get:file:parents');
  }

  private async download({ resource, name }: Source): Promise<void> {
    const content = await this.read(resource);
    if (content) saveFile(content, name);
  }

  private async attach({ guid, resource, name, mime }: Source): Promise<void> {
    // Taken before the wait, so that the file cannot end up in a later message for other recipients.
    const messageGuid = Upload.msgGuid || undefined;
    const content = await this.read(resource);
    if (!content) return vent.pub('attachment:removed', guid);
    const data = arrayBufferToBase64(await content.arrayBuffer());
    Upload.uploadBase64Attachment({ name, data, mime, originalGuid: guid, messageGuid });
  }

  /** Tells the user of a failure, unless the connection has ended meanwhile. */
  private async read(resource: string): Promise<Blob | undefined> {
    const { signal } = this.api.account;
    const answer = await this.api.readFile(resource);
    if (!answer.error) return answer.data;
    const { TITLE, MESSAGE } = Locale.Google.DOWNLOAD_FAILED;
    if (!signal.aborted) vent.pub('alert:event', { title: TITLE, message: fillHtml(MESSAGE) });
    return undefined;
  }
}
