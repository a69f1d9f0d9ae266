/*
 * Fills the inbox of a mailbox with mails that announce sample messages of the portal, plus one
 * that has nothing to do with it. Links and markers are derived from the keys of those messages,
 * so a key here must be spelled exactly as there. The mails are first collected as partial ones,
 * and the final loop gives them what they share: recipient, date and read state.
 */
import { findPortal } from '../portals.ts';
import { ago } from '../samples/time.ts';
import { guidFrom } from '../vault/Vault.ts';
import type { Mail, Mailbox } from './Mailbox.ts';
import { documentLink, messageLink, noticeOf, serviceSender } from './notices.ts';

const newsletter = `<!doctype html>
<html><head><title>The Harbour Post</title><style><!--
  body { background: #eef3f6; }
  h1 { margin: 0; color: #fff; font: 600 28px Georgia, serif; }
  td { padding: 16px 24px; font: 15px/1.5 Georgia, serif; vertical-align: top; }
  .button { padding: 8px 16px; border-radius: 4px; background: #0b5470; color: #fff; text-decoration: none; }
--></style></head>
<body><table width="600" align="center" cellspacing="0" bgcolor="#ffffff">
  <tr><td colspan="2" bgcolor="#0b5470"><h1>The Harbour Post</h1></td></tr>
  <tr>
    <td width="50%"><b>New berths</b><br>Twelve more from April, six of them with power.</td>
    <td><b>The terns are back</b><br>The north pier is closed until they have left again.</td>
  </tr>
  <tr><td colspan="2" align="center"><a class="button" href="https://harbour.example/post">Read on</a></td></tr>
</table></body></html>`;

/** A notice without a link. Gmail has the markers as headers, Outlook as `meta` elements. */
function markedNotice(messageGuid: string): Partial<Mail> {
  // The same two pairs become headers and `meta` elements, so both forms agree. The `!` relies on
  // a portal with the code `acme` in the list; without one, reading `guid` throws.
  const headers = { 'X-Secure-Message-Id': messageGuid, 'X-Secure-Portal-Id': findPortal('acme')!.guid };
  const metas = Object.entries(headers).map(([name, content]) => `<meta name="${name}" content="${content}">`);
  const html = `<html><head>${metas.join('')}</head><body><p>This mail stands for a secure message.</p></body></html>`;
  return { from: serviceSender, subject: 'Sent securely', headers, html };
}

/** Adds notices of the sample messages, and a newsletter. */
export function addSampleNotices(mailbox: Mailbox, origin: string): void {
  const notice = (key: string, portal = 'acme') =>
    noticeOf(messageLink(origin, portal, guidFrom(key), mailbox.owner.address));
  // `notice` is wrapped in an arrow function because `map` also passes the index, which would land
  // in the `portal` parameter.
  const mails: Array<Partial<Mail>> = [
    // unread, recalled, expired, FYEO, and one message that is announced twice
    ...['boiler', 'wrong-attachment', 'lunch-offer', 'salary', 'trip-money', 'trip-money'].map((key) => notice(key)),
    markedNotice(guidFrom('cider-quarter')),
    { ...notice('globex welcome', 'globex'), subject: 'A secure message at Globex Works' },
    noticeOf(documentLink(origin, 'acme', guidFrom('partner-agreement file 0'))),
    { from: { name: 'The Harbour Post', address: 'post@harbour.example' }, subject: 'Harbour news', html: newsletter },
  ];
  // The position sets the time: the first mail gets 20:00, the tenth 11:00. Fields after the
  // spread win over the mail's own.
  for (const [index, mail] of mails.entries())
    mailbox.addMail(mailbox.folder('inbox'), {
      ...mail,
      to: [mailbox.owner],
      date: ago(6, `${20 - index}:00`),
      isRead: true,
    });
}
