import { App } from '#app/App';
import { vent } from '#base/bus';
import type { MailAddress, MailParty } from '#model/mail/BasicMail';
import type { ConnectorAnswer } from '#model/mail/ConnectorAnswer';
import type { OutgoingOutlookMessage, OutlookAttachment, OutlookMessage, OutlookReply } from '#model/mail/outlook';
import type { BasicMailContent, ComposeContent, FetchedFiles, Mailbox, Origin } from './Mailbox';
import { safeBody } from './mailContent';
import { hasLoginExpired } from './mailFailure';

const addressesOf = (parties?: MailParty[] | null): MailAddress[] =>
  (parties ?? []).flatMap(({ emailAddress }) =>
    emailAddress?.address ? [{ name: emailAddress.name ?? '', address: emailAddress.address }] : [],
  );

const partiesOf = (addresses: MailAddress[]) => addresses.map((emailAddress) => ({ emailAddress }));

function contentOf(mail: OutlookMessage): BasicMailContent {
  const body = safeBody({ content: mail.body?.content ?? '', isHtml: mail.body?.contentType === 'html' });
  return {
    id: mail.id,
    subject: mail.subject ?? '',
    body,
    from: addressesOf(mail.from && [mail.from])[0],
    replyTo: addressesOf(mail.replyTo),
    to: addressesOf(mail.toRecipients),
    cc: addressesOf(mail.ccRecipients),
    bcc: addressesOf(mail.bccRecipients),
    time: mail.sentDateTime ?? undefined,
    // inline pictures do not count as attachments
    ...(mail.hasAttachments && { fetchFiles: () => fetchFiles(mail.id) }),
    ...(body.includes('"cid:') && { fetchPictures: () => fetchFiles(mail.id) }),
  };
}

async function fetchFiles(mailId: string): Promise<FetchedFiles> {
  const answer = await new Promise<ConnectorAnswer<{ value: OutlookAttachment[] }>>((done) =>
    vent.pub('outlook:get:message:attachment:list', mailId, done),
  );
  if (answer.error) return { files: [], isComplete: false };
  // an attached mail or a link to a drive has no bytes
  const files = answer.value.flatMap(({ contentBytes: data, name, contentType, contentId }) =>
    typeof data === 'string'
      ? [{ data, name: name ?? '', mime: contentType ?? '', contentId: contentId ?? undefined }]
      : [],
  );
  return { files, isComplete: files.length === answer.value.length };
}

const messageOf = ({ subject, body, to, cc, bcc }: ComposeContent): OutgoingOutlookMessage => ({
  subject,
  body: { contentType: 'html', content: body },
  toRecipients: partiesOf(to),
  ccRecipients: partiesOf(cc),
  bccRecipients: partiesOf(bcc),
});

/** Outlook adds the subject, the quoted mail and the recipients of a reply by itself. */
const replyOf = ({ body, to }: ComposeContent, action: Origin['action'], guid: string): OutlookReply => ({
  guid,
  comment: body,
  ...(action === 'forward' && { toRecipients: partiesOf(to) }),
});

export const outlook: Mailbox = {
  draftFolder: 'drafts',
  ownAddress: () => App.outlookController?.profile?.mail ?? undefined,
  isReported: (failure) => hasLoginExpired(failure, App.outlookController),

  read: (id) =>
    new Promise((done) => vent.pub('outlook:get:message', id, (mail) => done(mail.error ? mail : contentOf(mail)))),

  save: (content, { action, mail }) =>
    new Promise((done) => {
      if (action === 'new') vent.pub('outlook:create:message', messageOf(content), done);
      else if (action === 'draft') vent.pub('outlook:update:message', mail.id, messageOf(content), done);
      else vent.pub(`outlook:create:${action}:message`, replyOf(content, action, mail.id), done);
    }),

  send: (content, { action, mail }) =>
    new Promise((done) => {
      if (action === 'new') vent.pub('outlook:send:mail', messageOf(content), done);
      else if (action === 'draft') vent.pub('outlook:send:draft:mail', { ...messageOf(content), draft: mail.id }, done);
      else vent.pub(`outlook:${action}:message`, replyOf(content, action, mail.id), done);
    }),

  delete: (id) => new Promise((done) => vent.pub('api:delete:outlook:messages', [id], done)),

  sendNotification: (content) => new Promise((done) => vent.pub('outlook:send:mail', messageOf(content), done)),
};
