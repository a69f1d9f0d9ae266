import { App } from '#app/App';
import { vent } from '#base/bus';
import { convertGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { answerOf, type ConnectorFailure, isNotFound } from '#model/mail/ConnectorAnswer';
import { gmailBody } from '#model/mail/gmailBody';
import { contentIdOf, enclosedData, filesIn } from '#model/mail/gmailFiles';
import type {
  GmailAttachmentRecord,
  GmailDraft,
  GmailFile,
  GmailHeaders,
  GmailMessageRecord,
  GmailPart,
  GoogleBatchResult,
} from '#model/mail/google';
import { parseAddresses } from '#model/mail/mailAddresses';
import { ownAddress } from '#service/session/storedSession';
import type { BasicMailContent, ComposeContent, FetchedFiles, Mailbox, Origin } from './Mailbox';
import { safeBody, withConfinedQuote, withSignatureAsElement } from './mailContent';
import { hasLoginExpired } from './mailFailure';

function contentOf(mail: GmailMessageRecord): BasicMailContent {
  const headers = mail.payload.headerHash;
  const files = filesIn(mail.payload);
  const body = safeBody(gmailBody(mail.payload));
  const pictures = files.filter((file) => body.includes(`"cid:${contentIdOf(file)}"`));
  return {
    id: mail.id,
    draftId: App.googleController?.getDraftId?.(mail.id),
    threadId: mail.threadId,
    threadHeaders: threadHeadersOf(mail),
    subject: headers.Subject ?? '',
    body,
    from: parseAddresses(headers.From)[0],
    isOwn: mail.labelHash.SENT === true,
    replyTo: parseAddresses(headers['Reply-To']),
    to: parseAddresses(headers.To),
    cc: parseAddresses(headers.Cc),
    bcc: parseAddresses(headers.Bcc),
    time: Number(mail.internalDate),
    hasFiles: files.length > 0,
    ...(files.length > 0 && { fetchFiles: onceComplete(() => fetchFiles(mail.id, files)) }),
    ...(pictures.length > 0 && { fetchPictures: () => fetchFiles(mail.id, pictures) }),
  };
}

function threadHeadersOf({ labelHash, payload }: GmailMessageRecord): GmailHeaders {
  const { 'Message-ID': id, 'In-Reply-To': parent, References = parent } = payload.headerHash;
  if (labelHash.DRAFT || !id) return { 'In-Reply-To': parent, References };
  return { 'In-Reply-To': id, References: References ? `${References} ${id}` : id };
}

/** Keeps the files once all are read: the next save of a draft replaces the mail that they are read from. */
function onceComplete(read: () => Promise<FetchedFiles>): () => Promise<FetchedFiles> {
  let known: FetchedFiles | undefined;
  return async () => {
    const fetched = known ?? (await read());
    if (fetched.isComplete) known = fetched;
    return fetched;
  };
}

async function fetchFiles(messageGuid: string, parts: GmailPart[]): Promise<FetchedFiles> {
  const references = parts.flatMap(({ filename, mimeType, body: { attachmentId } }) =>
    attachmentId ? [{ messageGuid, attachmentGuid: attachmentId, mimeType, filename }] : [],
  );
  const answer = await answerOf<GoogleBatchResult<GmailAttachmentRecord>>((done) =>
    vent.pub('google:get:message:attachment:list', references, done),
  );
  const fetched = new Map(
    (answer.error ? [] : answer.data).flatMap((file) => (file.error ? [] : [[file.eventAttachment, file.data]])),
  );
  const files = parts.flatMap((part): GmailFile[] => {
    const { filename, mimeType, body } = part;
    const data = body.attachmentId ? fetched.get(body.attachmentId) : enclosedData(part);
    return data === undefined ? [] : [{ data, name: filename, mime: mimeType, contentId: contentIdOf(part) }];
  });
  return { files, isComplete: files.length === parts.length };
}

const format = (headers: GmailHeaders, html: string, files?: GmailFile[]) =>
  new Promise<string>((done) => vent.pub('google:format:message', headers, html, done, files));

const headersOf = ({ to, subject, cc, bcc }: ComposeContent) => ({ To: to, Subject: subject, Cc: cc, Bcc: bcc });

/**
 * Gmail replaces a draft as a whole, so its sender and files are written again. A forward takes along only the pictures of
 * the text. Resolves with nothing if a file cannot be read.
 */
async function rawMail(content: ComposeContent, { action, mail }: Origin): Promise<string | undefined> {
  // Gmail quotes nothing by itself, and the recipient of a forward has no thread to find the mail in
  const html = action === 'forward' ? withConfinedQuote(content.body, content.quote) : content.body;
  const isDeletedPicture = ({ contentId }: GmailFile) =>
    Boolean(contentId) && mail?.body.includes(`cid:${contentId}`) && !html.includes(`cid:${contentId}`);
  const fetch = action === 'forward' ? mail.fetchPictures : action === 'draft' && mail.fetchFiles;
  const stored = fetch && (await fetch());
  if (stored && !stored.isComplete) return undefined;
  const files = stored ? stored.files.filter((file) => !isDeletedPicture(file)) : [];
  const sender = action === 'draft' && { From: mail.from && [mail.from], 'Reply-To': mail.replyTo };
  return format({ ...headersOf(content), ...sender, ...mail?.threadHeaders }, html, files);
}

const filesUnreadable = (): ConnectorFailure => ({
  error: { code: 'FilesUnreadable', message: Locale.Mailbox.FAILED.FILES },
});

export const gmail: Mailbox = {
  account: 'google',
  draftFolder: 'DRAFT',
  ownAddress: () => App.googleController?.data?.response?.email,
  // a request that got no response brings up the timeout window
  isReported: (failure) => Boolean(failure.responseStatus) || hasLoginExpired(failure, App.googleController),

  read: (id) =>
    new Promise((done) => vent.pub('google:get:message', id, (mail) => done(mail.error ? mail : contentOf(mail)))),
  readDraft: (id) =>
    new Promise((done) => vent.pub('google:get:draft', id, (mail) => done(mail.error ? mail : contentOf(mail)))),

  async save(content, origin) {
    const { action, mail } = origin;
    const raw = await rawMail(content, origin);
    if (!raw) return filesUnreadable();
    const draft = action === 'draft' && App.googleController?.getDraftId?.(mail.id);
    const thread = mail?.threadId;
    const answer = await answerOf<GmailDraft>((done) => {
      if (draft) vent.pub('google:save:draft', { raw, draft, thread }, done);
      else vent.pub('google:create:draft', { raw, thread }, done);
    });
    // Each save gives the draft a new mail id, and a background refresh would keep the row with the old one.
    if (draft && !answer.error) vent.pub('refresh:module:list', false, 'gmail-save-draft');
    return answer.error ? answer : answer.message;
  },

  async send(content, origin) {
    const { action, mail } = origin;
    const raw = await rawMail(content, origin);
    if (!raw) return filesUnreadable();
    return new Promise((done) => {
      if (action === 'draft') vent.pub('google:send:draft:mail', { raw, draft: mail.id, thread: mail.threadId }, done);
      else if (mail?.threadId) vent.pub('google:reply:message', { raw, thread: mail.threadId }, done);
      else vent.pub('google:send:mail', { raw }, done);
    });
  },

  async delete(id) {
    // finds the id that its mail has now: Gmail ignores unknown ones
    const draft = await gmail.readDraft(id);
    if (draft.error && !isNotFound(draft)) return draft;
    return new Promise((done) => vent.pub('api:delete:google:messages', [draft.error ? id : draft.id], done));
  },

  async sendNotification(content, messageGuid) {
    // the mail lists recognise a notification by these
    const markers = {
      'X-Secure-Message-Id': convertGuid(messageGuid),
      'X-Secure-Portal-Id': convertGuid(App.getPref().penGuid ?? ''),
      'X-Pelvor-owner': ownAddress(),
    };
    const raw = await format({ ...markers, ...headersOf(content) }, withSignatureAsElement(content.body));
    return new Promise((done) => vent.pub('google:send:mail', { raw }, done));
  },
};
