import { type MailAccount, ModuleAction, ModuleNames, type RouteOptions, routeText } from '#app/routing/route';
import { vent } from '#base/bus';
import type { Html } from '#base/html/markup';
import { Latest } from '#base/Latest';
import { Locale } from '#locale/Locale';
import { Upload } from '#model/files/Upload';
import { type ConnectorFailure, isNotFound } from '#model/mail/ConnectorAnswer';
import { keepWork, releaseWork, takeKeptWork } from '#service/session/keptWork';
import { forgetPlace, openAtRestart } from '#service/session/place';
import { tellRefusal } from '#view/onRefusal';
import { createIFrameMessageViewer, type IFrameMessageViewer } from '#widgets/message-body/IFrameMessageViewer';
import type { DOZCompose } from '../draft/DOZCompose';
import { type Draft, type Recipients, recipientFields } from '../draft/Draft';
import { withQuote } from '../draft/saveRequest';
import { createMessage, preCreate, showInSheet } from '../start/createMessage';
import { DraftPictures } from './DraftPictures';
import type { BasicMailContent, Mailbox, Origin, Outcome } from './Mailbox';
import { mailboxes } from './mailboxes';
import { composeContentOf, mailActionOf, prefillOf } from './mailContent';
import { onLoadFailure, tellDraftGone, tellMailFailure } from './mailFailure';

/** Starts a compose inside a connected mailbox: unencrypted for one of the mailbox's drafts, otherwise secure. */
export async function startInMailbox(compose: DOZCompose, account: MailAccount, options: RouteOptions): Promise<void> {
  const mailbox = mailboxes[account];
  const action = mailActionOf(compose.route, mailbox.draftFolder);
  let origin: Origin = { action: 'new' };
  const pictures = new DraftPictures();
  const [kept] = takeKeptWork('mail', keptName(compose)) as KeptMail[];
  if (action !== 'new') {
    const stored = await mailbox.read(compose.route.guid ?? '');
    if (compose.isClosed) return;
    if (stored.error && !kept) return onLoadFailure(compose, mailbox, stored);
    const mail = stored.error ? kept?.mail : stored;
    if (mail && action === 'draft') await pictures.load(mail);
    if (compose.isClosed) return;
    if (mail) origin = { action, mail };
  }
  compose.mail = new MailCompose(compose, mailbox, origin, pictures);
  if (kept || action === 'draft') openUnencrypted(compose, kept);
  else await createMessage(compose, options);
}

/** What was written when the page ended, and could not be saved in the mailbox. */
interface KeptMail extends Recipients, Pick<Draft, 'subject' | 'quote'> {
  body: string;
  /** The mail that it changes or answers, as read before. */
  mail?: BasicMailContent | undefined;
}

/** The mail is kept for the address that it was written at. */
const keptName = ({ route: { module, action, guid } }: DOZCompose) => routeText({ module, action, guid });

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
  }
  vent.pub('set:trackleaf:basic:compose:options', false);
  compose.beginEditing();
  compose.screen.focus('body');
  void compose.recipients.loadMembers();
}

/** The mailbox's side of a compose: the mail that it starts from, the two modes, and all that is unencrypted. */
export class MailCompose {
  /** Resolves when the mail's files have been handed to the upload engine. */
  filesCopied: Promise<void> | undefined;
  /** JSON of the unencrypted content as it was filled in or last saved. */
  private confirmed = '';
  private readonly copying = new Latest();
  private quoteViewer: IFrameMessageViewer | undefined;
  /** The mail id, if the compose was opened on a draft of the mailbox. */
  readonly draftId: string | undefined;

  constructor(
    private readonly compose: DOZCompose,
    private readonly mailbox: Mailbox,
    private origin: Origin,
    private readonly pictures: DraftPictures,
  ) {
    this.draftId = origin.action === 'draft' ? origin.mail.id : undefined;
    vent.on('view:trackleaf:basic:compose', this.onBasicCompose, this);
    vent.on('view:compose:module:create:basic:message:from:save:draft', this.createSecureMessageFromBasicDraft, this);
  }

  destroy(): void {
    vent.destroy(this);
    this.copying.stop();
    this.quoteViewer?.destroy();
  }

  get isReply(): boolean {
    return this.origin.action === 'reply' || this.origin.action === 'replyall';
  }

  get isAnswer(): boolean {
    return this.isReply || this.origin.action === 'forward';
  }

  /** A draft of the mailbox keeps its attachments, although the unencrypted screen lists no files. */
  get hasDraftFiles(): boolean {
    return this.origin.action === 'draft' && this.origin.mail.fetchFiles !== undefined;
  }

  get isChanged(): boolean {
    return this.state !== this.confirmed;
  }

  /** Fills a secure message that has just been created with the mail that it answers, and copies that mail's files. */
  fillSecureMessage(): void {
    this.rememberPlace();
    if (this.origin.action === 'new') return;
    this.fill();
    this.filesCopied = this.copyFiles();
  }

  /** Shows the quoted mail as the mail's own page does, since a stranger wrote it. */
  showQuote(content: Html, place: HTMLElement): void {
    const title = this.origin.mail?.subject || Locale.Message.NO_SUBJECT;
    this.quoteViewer?.destroy();
    this.quoteViewer = createIFrameMessageViewer({ content, isHtml: true }, place, { title });
  }

  /** The sheet asks before it switches to unencrypted, since that starts over from the mail. */
  onBasicCompose(isBasic: boolean): void {
    const { compose, origin } = this;
    if (isBasic === (compose.draft.mode === 'basic')) return;
    compose.change({ mode: isBasic ? 'basic' : 'secure' });
    this.rememberPlace();
    if (!isBasic) {
      if (origin.action === 'draft') this.filesCopied = this.copyFiles();
      void compose.saveDraft();
      return;
    }
    this.discardFiles();
    this.fill();
    compose.screen.setBody(origin.action === 'draft' ? this.pictures.forEditor(origin.mail.body) : '');
    this.confirmed = this.state;
  }

  /**
   * Writes a draft into the mailbox. Like `send` and `deleteDraft`, it tells the user of a failure. `isLast` means that
   * the page or the session ends.
   */
  async save(isLast = false): Promise<boolean> {
    const { state, hasDraftFiles } = this;
    // now, since the screen may close meanwhile
    const text = this.compose.screen.getBody();
    if (isLast) this.keep(text);
    const answer = await this.whileWaiting(async () => (await this.look()) ?? this.write('save', text));
    if (answer.error) {
      tellMailFailure(this.mailbox, answer);
      return false;
    }
    this.confirmed = state;
    if (isLast) releaseWork(keptName(this.compose));
    if (hasDraftFiles && !this.hasDraftFiles) tellDraftGone('SAVED');
    return true;
  }

  async send(): Promise<boolean> {
    const { action } = this.origin;
    const failure = await this.look();
    if (this.origin.action !== action) {
      tellDraftGone('SEND');
      return false;
    }
    const answer = failure ?? (await this.write('send', this.compose.screen.getBody()));
    if (answer.error) tellMailFailure(this.mailbox, answer);
    return !answer.error;
  }

  /** A mail that is answered or forwarded stays untouched. */
  async deleteDraft(): Promise<boolean> {
    const failure = this.draftId ? await this.mailbox.delete(this.draftId) : undefined;
    if (failure) tellMailFailure(this.mailbox, failure);
    return !failure;
  }

  /** For the page's next start, in case the mailbox can't be reached any more. */
  private keep(body: string): void {
    const { to, cc, bcc, subject, quote } = this.compose.draft;
    const { mail } = this.origin;
    keepWork(keptName(this.compose), { to, cc, bcc, subject, quote, body, mail } satisfies KeptMail, 'mail');
  }

  /** Looks for the stored draft before it is written. If it is gone, this is a new mail from now on. */
  private async look(): Promise<ConnectorFailure | undefined> {
    if (this.origin.action !== 'draft') return undefined;
    const stored = await this.mailbox.readDraft(this.origin.mail.id);
    if (!stored.error) return undefined;
    if (!isNotFound(stored)) return stored;
    this.origin = { action: 'new' };
    this.compose.change({});
    return undefined;
  }

  /** An answer to a mail that is gone, or has another id in another folder, becomes a new mail. */
  private async write(how: 'save' | 'send', text: string, origin = this.origin): Outcome {
    const { draft } = this.compose;
    const body = origin.action === 'new' ? withQuote(text, draft.quote) : this.pictures.forMailbox(text);
    const answer = await this.mailbox[how](composeContentOf(draft, body), origin);
    const isMailGone = origin === this.origin && this.isAnswer && answer.error && isNotFound(answer);
    return isMailGone ? this.write(how, text, { action: 'new' }) : answer;
  }

  /** Leaves out the contacts' names, whose arrival is no change. */
  private get state(): string {
    const { subject, to, cc, bcc } = this.compose.draft;
    return JSON.stringify([subject, to, cc, bcc, this.compose.screen.getBody()]);
  }

  private fill(): void {
    const { recipients, screen } = this.compose;
    const prefill = prefillOf(this.origin, this.mailbox.ownAddress());
    // an address that still stands in a field goes with the others
    screen.completeRecipients();
    for (const field of recipientFields)
      if (field === 'to' || prefill[field].length > 0) recipients.openFields.add(field);
      else recipients.openFields.delete(field);
    this.compose.change(prefill);
  }

  /** Leaves out what has no name, and the pictures of a draft, which are in the editor already. */
  private async copyFiles(): Promise<void> {
    const signal = this.copying.begin();
    const fetched = await this.origin.mail?.fetchFiles?.();
    if (!fetched || signal.aborted) return;
    const files = fetched.files.filter((file) => file.name && !this.pictures.includes(file));
    for (const file of files) Upload.uploadBase64Attachment(file);
    if (!fetched.isComplete) vent.pub('alert:event', { text: Locale.Mailbox.FAILED.FILES });
  }

  /** The sheet only empties the lists. Left in the secure draft, the files would go out unseen after a switch back. */
  private discardFiles(): void {
    const { guid } = this.compose.draft;
    this.copying.stop();
    if (guid) vent.pub('remove:attachment:by:message:guid', guid);
  }

  /** What is on the screen stays, and so does the draft in the mailbox. */
  private async createSecureMessageFromBasicDraft(): Promise<void> {
    const { compose } = this;
    if (compose.draft.phase !== 'editing' || compose.draft.guid) return;
    const created = await this.whileWaiting(() => preCreate(compose));
    if (compose.isClosed) return;
    if (created.responseStatus) tellRefusal(created.responseStatus);
    else {
      compose.change({ action: 'new', guid: created.messageGuid });
      Upload.initMsg(created.messageGuid);
      showInSheet(compose);
    }
    vent.pub('view:trackleaf:module:set:basic:compose', !created.responseStatus);
  }

  /** At the address of a mail, a restart of the page would begin another message. */
  private rememberPlace(): void {
    const { mode, guid } = this.compose.draft;
    if (mode === 'basic') forgetPlace();
    else openAtRestart(`#${routeText({ module: ModuleNames.Messages, action: ModuleAction.Compose, guid })}`);
  }

  private async whileWaiting<T>(request: () => Promise<T>): Promise<T> {
    this.compose.change({ phase: 'waiting' });
    try {
      return await request();
    } finally {
      this.compose.change({ phase: 'editing' });
    }
  }
}
