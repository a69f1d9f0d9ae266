import { vent } from '#base/bus';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { lockCodes } from '#service/messages/lockCodes';
import type { MessageAnswer, MessageRecord } from '#service/messages/MessageRecord';
import { leaveTrash } from '#service/messages/requestRemoval';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { INCORRECT_AUTH, isSent, readDraft } from '#service/messages/sentDraft';
import { type Answer, codeOf, type Failure, failure } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { SaveQueue } from '#service/transport/SaveQueue';
import { commonDraft, hasSameWords, isReformatted, mergeDraft } from './mergeDraft';
import { requestFrom, type SaveMessageRequest } from './SaveMessageRequest';

/** What a queue keeps of a draft beyond the end of the page. */
export interface KeptDraft extends SaveMessageRequest {
  /** Missing for a draft that was never saved, and in what an earlier version has kept. */
  loaded?: SaveMessageRequest | undefined;
  date?: string | undefined;
  /** Set if it is unknown whether the service has it, and more was changed since. */
  sent?: SaveMessageRequest | undefined;
}

/**
 * The only writer of a draft. Another window or device may write it too: before each save, what was changed there is
 * merged with what was changed here.
 */
export class DraftQueue extends SaveQueue<SaveMessageRequest> {
  /** Shows what was merged from the stored draft. */
  show: (merged: SaveMessageRequest, stored: MessageRecord) => void = () => {};
  /** Opens the draft, if it needs one. */
  password = '';
  /** The draft was opened from the trash, or has just been deleted there: it stays in the trash. */
  isTrashed = false;
  /** The draft as this page and the service had it in common last; undefined until the first save. */
  private loaded: SaveMessageRequest | undefined;
  /** The service's time of that save. A draft has no revision. */
  private date: string | undefined;
  private dating: Promise<unknown> | undefined;

  /** Without a stored draft, the message is new. What `read` returns at first counts as unchanged. */
  constructor(read: () => SaveMessageRequest, stored?: Pick<MessageRecord, 'date'>) {
    super(read, (request, callback) => ServiceMessage.saveMessage(request, callback));
    if (stored) Object.assign(this, { loaded: read(), date: stored.date });
  }

  /** Goes on with a draft whose last save was not confirmed when its page ended. */
  static resume({ loaded, date, sent, ...request }: KeptDraft): DraftQueue {
    // what an earlier version of the wizard for documents has kept lacks blind copies
    const last = { ...request, recipients: { ...{ to: [], cc: [], bcc: [] }, ...request.recipients } };
    const queue = new DraftQueue(() => last);
    queue.hold();
    queue.confirm();
    return Object.assign(queue, { loaded, date, sent: sent ?? last });
  }

  get kept(): KeptDraft {
    const { loaded, date, sent } = this;
    const last = this.read();
    // the browser's storage has room for a large picture once
    const isSame = JSON.stringify(sent) === JSON.stringify(last);
    return { ...last, loaded: withoutPictures(loaded), date, sent: isSame ? undefined : withoutPictures(sent) };
  }

  /** No save has gone out yet. */
  get isNew(): boolean {
    return !this.loaded && !this.sent;
  }

  /** Detaches the draft from its screen. */
  hold(): void {
    let last = this.read();
    this.read = () => last;
    this.show = (merged) => {
      last = merged;
    };
  }

  /** Takes over what was changed elsewhere, and says so if both texts or both subjects were. */
  async catchUp(stored: MessageRecord): Promise<void> {
    await this.dating;
    if (!this.isNewer(stored.date)) return;
    const there = requestFrom(stored);
    const common = commonDraft(this.loaded, this.sent, there);
    // only the empty message is stored
    if (!common) return;
    const here = this.read();
    const { draft, hasBothTexts, otherSubject } = mergeDraft(common, here, there);
    if (here.body === common.body && isReformatted(here.body, there.body)) draft.body = there.body;
    if (JSON.stringify(draft) !== JSON.stringify(here)) this.show(draft, stored);
    const isUnchanged = JSON.stringify(here) === JSON.stringify(common);
    if (isUnchanged) this.confirm(this.read());
    Object.assign(this, { loaded: isUnchanged ? this.read() : there, date: stored.date, sent: undefined });
    if (hasBothTexts || otherSubject !== undefined) tellChangedElsewhere(draft.subject, otherSubject);
  }

  protected override async write(): Promise<Failure | undefined> {
    if (!this.isNew) {
      const refusal = await this.look();
      if (refusal || !this.isChanged) return refusal;
    }
    const refusal = await super.write();
    if (refusal) return refusal;
    Object.assign(this, { loaded: this.sent, date: undefined, sent: undefined });
    // somebody still writes what was deleted in another window, or has come back to it
    if (!this.isTrashed) void leaveTrash(this.read().messageGuid);
    this.dating = this.findDate();
    return undefined;
  }

  /**
   * The answer to a save has no date. If the draft was already written on elsewhere, the date stays unknown, and the next
   * look merges it. Only words tell that: the service may name recipients and write options in another way than sent.
   */
  private async findDate(): Promise<void> {
    const stored = await this.readWhole();
    const { date }: MessageAnswer = stored;
    if (stored.responseStatus || hasSameWords(this.loaded!, requestFrom(stored))) this.date = date;
  }

  readWhole(): Promise<Answer<MessageRecord>> {
    const { messageGuid } = this.read();
    return askRenewing((callback) => ServiceMessage.getMessage({ messageGuid, password: this.password }, callback));
  }

  /** An answer may have been overtaken by a save of this page. */
  private isNewer(date: string | undefined): boolean {
    return !date || !this.date || Date.parse(date) > Date.parse(this.date);
  }

  /** Reads the stored draft if it is newer. Resolves with the failure, if there is one. */
  private async look(): Promise<Failure | undefined> {
    await this.dating;
    const head = await readDraft(this.read().messageGuid);
    const { status, date }: MessageAnswer = head;
    if (isSent({ status })) return failure(`${INCORRECT_AUTH}`, Locale.Compose.SENT_MESSAGE);
    // the refusal to open a locked draft may have a date
    if (head.responseStatus && !date && !isLocked(head)) return head;
    if (!this.isNewer(date)) return undefined;
    const stored = await this.readWhole();
    // a PIN that is yet to be chosen can't open it
    if (stored.responseStatus) return isLocked(stored) && !this.password ? undefined : stored;
    await this.catchUp(stored);
    return undefined;
  }
}

/** Enough to merge with, which only compares where pictures stand. */
const withoutPictures = (draft: SaveMessageRequest | undefined) =>
  draft && { ...draft, body: draft.body.replace(/ src="data:[^"]*"/g, '') };

const isLocked = (answer: Failure) => lockCodes.includes(codeOf(answer));

/** For a draft that is not what the user has seen last. `otherSubject` is one that this page's has replaced. */
export function tellChangedElsewhere(subject: string, otherSubject?: string): void {
  const { TITLE, TEXT } = Locale.Compose.CHANGED_ELSEWHERE;
  const { NO_SUBJECT, SUBJECT } = Locale.Message;
  const name = subject || NO_SUBJECT;
  const replaced = otherSubject === undefined ? '' : `\n${SUBJECT}: ${otherSubject || NO_SUBJECT} → ${name}`;
  vent.pub('alert:event', { title: TITLE, text: fill(TEXT, { '%name%': name }) + replaced });
}
