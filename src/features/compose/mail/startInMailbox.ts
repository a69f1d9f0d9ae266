import type { MailAccount, RouteOptions } from '#app/routing/route';
import { vent } from '#base/bus';
import { withPicturesOf } from '#base/html/pictures';
import { recipientFields } from '#model/messages/ComposeOptions';
import { takeLeftWork } from '#service/session/keptWork';
import type { DOZCompose } from '../draft/DOZCompose';
import { showInSheet } from '../draft/showInSheet';
import { createMessage } from '../start/createMessage';
import { DraftPictures } from './DraftPictures';
import type { Origin } from './Mailbox';
import { type KeptMail, keptName, MailCompose } from './MailCompose';
import { mailboxes } from './mailboxes';
import { mailActionOf } from './mailContent';
import { onLoadFailure } from './mailFailure';

/** Starts a compose inside a connected mailbox: unencrypted for one of the mailbox's drafts, otherwise secure. */
export async function startInMailbox(compose: DOZCompose, account: MailAccount, options: RouteOptions): Promise<void> {
  const mailbox = mailboxes[account];
  const action = mailActionOf(compose.route, mailbox.draftFolder);
  let origin: Origin = { action: 'new' };
  const pictures = new DraftPictures();
  const kept = (await takeLeftWork('mail', keptName(compose))) as KeptMail | undefined;
  if (compose.isClosed) return;
  let whole = '';
  // the browser may have had no room for all pictures
  const withPictures = <Text extends string>(html: Text) => withPicturesOf(html, whole);
  if (action !== 'new') {
    // a save gives a draft in Gmail another id than the address has, also if its answer has come too late for the page
    const { draftId, id = compose.route.guid ?? '' } = kept?.mail ?? {};
    const stored = await (draftId ? mailbox.readDraft(draftId) : mailbox.read(id));
    if (compose.isClosed) return;
    if (stored.error && !kept) return onLoadFailure(compose, mailbox, stored);
    // what was changed there since is merged with what was typed, as in any draft
    const mail = stored.error ? kept?.mail : { ...stored, ...kept?.mail, id: stored.id };
    if (mail && (kept || action === 'draft')) await pictures.load(mail);
    if (compose.isClosed) return;
    if (!stored.error) whole = pictures.forEditor(stored.body);
    if (mail) origin = { action, mail: { ...mail, body: withPictures(mail.body) } };
  }
  compose.mail = new MailCompose(compose, mailbox, origin, pictures);
  // what was kept has the pictures' addresses in the mailbox
  const quote = kept?.quote && pictures.forEditor(withPictures(kept.quote));
  const resumed = kept && { ...kept, quote, body: withPictures(kept.body) };
  if (kept || action === 'draft') openUnencrypted(compose, resumed);
  else await createMessage(compose, options);
}

/** Has no secure message until the user asks for one. */
function openUnencrypted(compose: DOZCompose, kept?: KeptMail): void {
  compose.change({ action: 'draft' });
  vent.pub('create:trackleaf:compose');
  showInSheet(compose);
  compose.mail?.onBasicCompose(true);
  if (kept) {
    const { body, mail, ...fields } = kept;
    for (const field of recipientFields) if (kept[field].length > 0) compose.recipients.openFields.add(field);
    compose.change(fields);
    compose.screen.setBody(body);
    compose.mail?.resume();
  }
  vent.pub('set:trackleaf:basic:compose:options', false);
  compose.beginEditing();
  compose.screen.focus('body');
  void compose.recipients.loadMembers();
}
