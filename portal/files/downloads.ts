import { randomUUID } from 'node:crypto';
import { makeZip } from '../bytes/zip.ts';
import { attached, Bytes, type Call, Refusal, type Routes } from '../routes.ts';
import { findFile, lockOf, passwordOf } from '../vault/access.ts';
import { contentOf, previewOf, storedChunks } from '../vault/content.ts';
import { note, type Visit, visitOf } from '../vault/events.ts';
import { mimeOf } from '../vault/fileKinds.ts';
import { dashed, type Message, type StoredFile, vaultOf } from '../vault/Vault.ts';
import { resumeSession } from '../World.ts';
import { signedDocument } from './signedDocument.ts';

/** Sends a file in the format that the query asks for, and records the tracking event. */
async function send(call: Call, file: StoredFile, visit: Visit, query = call.query): Promise<Bytes> {
  const wanted = query.get('downloadType')?.toLowerCase() ?? (query.get('preview') === 'true' ? 'preview' : 'normal');
  const fileType = query.get('downloadFileType');
  const isDocument = file.type === 'ESignature';
  if (wanted === 'preview' || wanted === 'esignaturebase') {
    const isStamped = wanted === 'preview' && isDocument && fileType !== 'image';
    const { data, type } = await (isStamped ? signedDocument(call, file) : previewOf(file, fileType));
    if (wanted === 'preview') note(vaultOf(call), visit, 'AttachmentPreviewed', { file });
    return new Bytes(data, type);
  }
  note(vaultOf(call), visit, 'AttachmentDownloaded', { file });
  if (!isDocument || wanted === 'original')
    return new Bytes(storedChunks(file.chunks), mimeOf(file.fileName), attached(file.fileName));
  const { data, type, name } = await signedDocument(call, file);
  return new Bytes(data, type, attached(name));
}

function requireComplete(file: StoredFile): void {
  if (!file.chunks.every(Boolean)) throw new Refusal('800', 'This file is still being uploaded.');
}

function createToken(call: Call) {
  const { file, message } = findFile(call);
  requireComplete(file);
  const lock = message && lockOf(message, call.user, call.body.password ?? '');
  if (lock) throw new Refusal(wrongPassword(message), 'This password is wrong.');
  const downloadToken = randomUUID();
  vaultOf(call).downloads.set(downloadToken, { fileGuids: [file.guid], actor: call.user.emailAddress });
  return { downloadToken };
}

const wrongPassword = ({ options }: Message) => (options.fyeoType === 'UniquePassword' ? '803' : '38');

function createZip(call: Call) {
  const files = [call.body.attachmentGuids ?? []].flat().map((guid: string) => findFile(call, guid));
  if (new Set(files.map(({ file }) => file.fileName)).size < files.length)
    throw new Refusal('800', 'Two of these files have the same name.');
  for (const { file, message } of files) {
    requireComplete(file);
    if (message && lockOf(message, call.user, '')) throw new Refusal('38', 'Protected files are fetched one by one.');
  }
  const zipFileGuid = randomUUID();
  const fileGuids = files.map(({ file }) => file.guid);
  vaultOf(call).downloads.set(zipFileGuid, {
    fileGuids,
    actor: call.user.emailAddress,
    pollsLeft: call.world.zipPolls,
  });
  return { zipFileGuid };
}

/** Keeps the whole name of a file that became a PDF, so that a signed "Lease.docx" does not replace "Lease.pdf". */
async function zipEntry(call: Call, file: StoredFile) {
  if (file.type !== 'ESignature') return contentOf(file);
  const { data, name } = await signedDocument(call, file);
  return { data, name: name === file.fileName ? name : `${file.fileName}.pdf` };
}

function findDownload(call: Call, name: string | undefined) {
  const vault = vaultOf(call);
  const download = vault.downloads.get(dashed(name));
  if (!download) throw new Refusal('907', 'There is no such download.', 404);
  const files = download.fileGuids.map((guid) => vault.files.get(guid)!).filter(({ isDeleted }) => !isDeleted);
  if (!files.length) throw new Refusal('907', 'This file was deleted.', 404);
  return { vault, download, files, visit: visitOf(call, download.actor) };
}

/** Download links cannot send headers, so a token in the path or query identifies the user. */
export const openDownloadRoutes: Routes = {
  'GET /attachments/download/{token}': (call) => {
    const { files, visit } = findDownload(call, call.params.token);
    return send(call, files[0]!, visit);
  },
  'GET /attachments/zip/{guid}': async (call) => {
    const token = call.query.get('X-vp-session-token') ?? call.token;
    const user = resumeSession(call.world, token, call.portal.code);
    const { vault, files, visit } = findDownload(call, call.params.guid);
    if (user?.emailAddress !== visit.actor) throw new Refusal('811', 'Your session has expired.', 401);
    for (const file of files) note(vault, visit, 'AttachmentDownloaded', { file });
    const entries = await Promise.all(files.map((file) => zipEntry(call, file)));
    return new Bytes(makeZip(entries), 'application/zip', attached('files.zip'));
  },
};

/** The download page of builds without download tokens. It takes the session from the query, and no password. */
export const legacyDownloadRoutes: Routes = {
  'GET /attachments.aspx': (anonymous) => {
    const user = resumeSession(anonymous.world, anonymous.query.get('t') ?? '', anonymous.portal.code);
    if (!user) throw new Refusal('811', 'Your session has expired.', 401);
    const call = { ...anonymous, user };
    const { file, message } = findFile(call, call.query.get('at'));
    requireComplete(file);
    if (message && lockOf(message, user, '')) throw new Refusal('38', 'This file needs its password.', 403);
    return send(call, file, visitOf(call), new URLSearchParams());
  },
};

export const zipControlRoutes: Routes = {
  'POST /zips': ({ world, body }) => {
    world.zipPolls = Number(body.polls) || 0;
  },
};

export const downloadRoutes: Routes = {
  'POST /attachments/{guid}/downloadtoken': createToken,
  'POST /attachments/zip': createZip,
  'GET /attachments/zip/{guid}/details': (call) => {
    const { download } = findDownload(call, call.params.guid);
    if (!download.pollsLeft) return { percentComplete: 100 };
    download.pollsLeft--;
    return { percentComplete: 50 };
  },
  'GET /attachments/{guid}': (call) => {
    const { file, message } = findFile(call);
    requireComplete(file);
    if (message && lockOf(message, call.user, passwordOf(call)))
      throw new Refusal('38', 'This file needs its password.');
    return send(call, file, visitOf(call));
  },
  'GET /attachments/{guid}/chunk/{number}': (call) => {
    const chunk = findFile(call).file.chunks[Number(call.params.number) - 1];
    if (!chunk) throw new Refusal('800', 'There is no such chunk.', 404);
    return new Bytes(chunk);
  },
};
