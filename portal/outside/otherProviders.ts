/*
 * Imitates the small part of Docusign, Adobe Sign, Dropbox, Box and the older Outlook REST service
 * that the application reads. An area joins a path prefix, its open routes and a function that
 * turns a `Refusal` into the error record of that provider. An authorization route stands for the
 * sample owner's consent, a token route redeems the code for tokens, and the read routes then want
 * the access token. The Outlook routes read a mailbox; the other read routes answer with fixed
 * records.
 */
import { type Area, type Call, type Handler, Refusal, type Routes } from '../routes.ts';
import { finishAuthorization } from './authorize.ts';
import type { Address, Folder, Mail, Mailbox } from './Mailbox.ts';
import { mailboxOf } from './Outside.ts';
import { sampleOwner } from './sampleMailbox.ts';
import { issueTokens, ownerOf, redeem, requireBearer } from './tokens.ts';

/** Authorizes the sample person at once, without a page. */
const authorize = (provider: string) => (call: Call) => finishAuthorization(call, provider, sampleOwner);

/** A token endpoint. The client names itself in the form or by Basic authentication. */
function exchangeCode(provider: string): Handler {
  return ({ world, bytes, headers }) => {
    const form = new URLSearchParams(`${bytes}`);
    // A Basic header wins over the form. Its decoded text already reads `id:secret`, and the
    // form's two fields are joined the same way, so one comparison serves both. For Box the
    // expected text is `sample-box:sample-box-secret`.
    const basic = headers.authorization?.match(/^Basic (.+)/)?.[1];
    const client = basic ? atob(basic) : `${form.get('client_id')}:${form.get('client_secret')}`;
    if (client !== `sample-${provider}:sample-${provider}-secret`)
      throw new Refusal('invalid_client', 'Unknown client.', 401);
    const owner = redeem(world, 'code', provider, form.get('code'));
    if (!owner) throw new Refusal('invalid_grant', 'The code is not valid.');
    return issueTokens(world, provider, owner);
  };
}

/** Answers with a fixed record, to a valid bearer token. */
const fixed = (provider: string, record: object) => (call: Call) => requireBearer(call, provider) && record;

/**
 * These reads take the token from the `access-token` header rather than from `Authorization`, so
 * they look up its owner themselves instead of calling `requireBearer`.
 */
function adobeRead(record: object): Handler {
  return ({ world, headers }) => {
    if (ownerOf(world, 'access', 'adobesign', headers['access-token'])) return record;
    throw new Refusal('INVALID_ACCESS_TOKEN', 'The access token is not valid.', 401);
  };
}

const agreement = { agreementId: 'agreement-1', name: 'Lease', status: 'OUT_FOR_SIGNATURE' };
const document = { documentId: 'document-1', name: 'Lease.pdf', mimeType: 'application/pdf' };

const adobeSignRoutes: Routes = {
  'GET /public/oauth': (call) => {
    // The client is told to go on at an address ending in `/eu1/`. The area's address pattern
    // takes that segment as optional, so the same routes answer with and without it; renaming it
    // here means changing the pattern too.
    const accessPoint = `${call.origin}/outside/adobesign/eu1/`;
    const accessPoints = { api_access_point: accessPoint, web_access_point: accessPoint };
    return finishAuthorization(call, 'adobesign', sampleOwner, accessPoints);
  },
  'POST /public/oauth/token': exchangeCode('adobesign'),
  'POST /oauth/token': exchangeCode('adobesign'),
  'GET /api/rest/v5/users': adobeRead({ userInfoList: [{ email: sampleOwner }] }),
  'GET /api/rest/v5/agreements': adobeRead({ userAgreementList: [agreement] }),
  'GET /api/rest/v5/agreements/agreement-1': adobeRead(agreement),
  'GET /api/rest/v5/agreements/agreement-1/documents': adobeRead({ documents: [document] }),
  'GET /api/rest/v5/agreements/agreement-1/documents/document-1': adobeRead(document),
  'GET /api/rest/v5/agreements/agreement-1/documents/document-1/url': adobeRead({
    url: 'https://sign.example/Lease.pdf',
  }),
};

// --- The Outlook REST API v2.0 ---

const pageSize = 10;
/**
 * Leads from a well-known folder name in lower case to the role used in the mailbox. A name that
 * already equals its role needs no entry: `SentItems` becomes `sent`, while `Inbox` is simply
 * looked up as `inbox`.
 */
const wellKnownFolders: Record<string, string> = { sentitems: 'sent', deleteditems: 'trash' };

/**
 * The token belongs to `activesync`, but the mails come from the same person's `outlook` mailbox.
 */
const readerMailbox = (call: Call) => mailboxOf(call.world, 'outlook', requireBearer(call, 'activesync'));
const party = ({ name, address }: Address) => ({ EmailAddress: { Name: name, Address: address } });
const notFound = () => new Refusal('ErrorItemNotFound', 'The item was not found.', 404);

/**
 * HTML wins where a mail has both forms. A mail with neither gets an empty body of type `Text`.
 */
const restMessage = (mail: Mail) => ({
  Id: mail.id,
  Subject: mail.subject,
  CreatedDateTime: mail.date,
  HasAttachments: mail.files.length > 0,
  IsRead: mail.isRead,
  From: party(mail.from),
  Body: { Content: mail.html ?? mail.text ?? '', ContentType: mail.html ? 'HTML' : 'Text' },
  ToRecipients: mail.to.map(party),
  CcRecipients: mail.cc.map(party),
  BccRecipients: mail.bcc.map(party),
});

/**
 * An id has to match exactly, a role in any letter case. The first folder that fits either way is
 * taken, and a name that fits neither ends in a 404.
 */
function folderOf({ folders }: Mailbox, name = ''): Folder {
  const wantedRole = wellKnownFolders[name.toLowerCase()] ?? name.toLowerCase();
  const folder = folders.find(({ id, role }) => id === name || role === wantedRole);
  if (!folder) throw notFound();
  return folder;
}

function listFolders(call: Call) {
  const mailbox = readerMailbox(call);
  // On the route without a folder, `parent?.id` is undefined, so the filter keeps the folders that
  // have no parent. That lets one handler serve both the top level and the child folders.
  const parent = call.params.folder ? folderOf(mailbox, call.params.folder) : undefined;
  const folders = mailbox.folders.filter(({ parentId }) => parentId === parent?.id);
  return { value: folders.map(({ id, name }) => ({ Id: id, DisplayName: name })) };
}

const outlookRestRoutes: Routes = {
  'GET /MailFolders': listFolders,
  'GET /MailFolders/{folder}/childfolders': listFolders,
  'GET /MailFolders/{folder}/messages': (call) => {
    const mailbox = readerMailbox(call);
    const { id } = folderOf(mailbox, call.params.folder);
    const mails = mailbox.mailsIn(id);
    // The first page has no `$skip`, and `Number(null)` is 0. With 25 mails, the pages start at 0,
    // 10 and 20; the last would end at 30, beyond the list, so it gets no link. Exactly 10 mails
    // give no link either.
    const start = Number(call.query.get('$skip'));
    const end = start + pageSize;
    const list = `${call.origin}/outside/outlook/api/v2.0/me/MailFolders/${encodeURIComponent(id)}/messages`;
    // `%24` is the encoded `$`. An undefined link disappears when the record is written as JSON,
    // which tells the client to stop.
    const nextLink = end < mails.length ? `${list}?%24skip=${end}` : undefined;
    return { value: mails.slice(start, end).map(restMessage), '@odata.nextLink': nextLink };
  },
  'GET /messages/{id}': (call) => {
    const mail = readerMailbox(call).mails.find(({ id }) => id === call.params.id);
    if (!mail) throw notFound();
    return restMessage(mail);
  },
};

/**
 * Docusign and the Microsoft login share the two error fields that OAuth 2.0 defines.
 */
const oauthRefusal: Area['refuse'] = ({ errorCode, message }) => ({ error: errorCode, error_description: message });

/** The providers of which the application reads only a little. */
export const otherAreas: Area[] = [
  {
    address: /^\/outside\/docusign(?=\/)/,
    open: {
      'GET /oauth/auth': authorize('docusign'),
      'POST /oauth/token': exchangeCode('docusign'),
      'GET /oauth/userinfo': fixed('docusign', { name: 'Petra Probe', email: sampleOwner }),
    },
    refuse: oauthRefusal,
  },
  {
    address: /^\/outside\/adobesign(?:\/eu1)?(?=\/)/,
    open: adobeSignRoutes,
    refuse: ({ errorCode, message }) => ({ code: errorCode, message }),
  },
  {
    address: /^\/outside\/dropbox(?=\/)/,
    open: {
      'GET /1/oauth2/authorize': authorize('dropbox'),
      'POST /2/files/list_folder': fixed('dropbox', { entries: [{ '.tag': 'file', name: 'Notes.txt' }] }),
    },
    refuse: ({ errorCode, message }) => ({ error: { '.tag': errorCode }, error_summary: message }),
  },
  {
    address: /^\/outside\/box(?=\/)/,
    open: {
      'GET /api/oauth2/authorize': authorize('box'),
      'POST /oauth2/token': exchangeCode('box'),
      'GET /2.0/folders/0': fixed('box', { type: 'folder', id: '0', name: 'All Files' }),
    },
    refuse: ({ errorCode, message, status }) => ({ type: 'error', status, code: errorCode, message }),
  },
  {
    address: /^\/outside\/microsoft\/common\/oauth2\/v2\.0(?=\/)/,
    open: { 'GET /authorize': authorize('activesync'), 'POST /token': exchangeCode('activesync') },
    refuse: oauthRefusal,
  },
  {
    address: /^\/outside\/outlook\/api\/v2\.0\/me(?=\/)/,
    open: outlookRestRoutes,
    refuse: ({ errorCode, message }) => ({ error: { code: errorCode, message } }),
  },
];
