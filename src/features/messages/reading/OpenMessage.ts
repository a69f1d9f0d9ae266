import { App } from '#app/App';
import { store, watch } from '#app/store';
import { vent } from '#base/bus';
import { bareGuid, convertGuid, isSameGuid } from '#base/guid';
import type { MessageAnswer, MessageListItem } from '#service/messages/MessageRecord';
import type { ConversationRecord } from '#service/messages/oneMessage';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { type ResponseStatus, wordsOf } from '#service/transport/answer';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { ServiceUser } from '#service/user/ServiceUser';
import { onRefusal } from '#view/onRefusal';
import { lockCodes, type Reading, readingOf } from './readingOf';

/** What the open message tells its page. */
interface Page {
  /** Something is known now that was not known before. */
  onChange(): void;
  /** The service has told of the message, or its row has: neighbours that show a part of it can draw. */
  onTold(): void;
  /** It has told of the thread. */
  onThread(): void;
  /** What was typed does not open the message. */
  onLocked(): void;
  onFailure(status: ResponseStatus): void;
}

/**
 * The message of one page, from its opening until the page goes: everything that was asked, told and typed for it. An
 * answer that comes after the next question, or after the page, changes nothing.
 */
export class OpenMessage {
  record: MessageAnswer | undefined;
  /** The thread, when the message has one and the service has told of it. */
  conversation: ConversationRecord | undefined;
  isReading = false;
  private password = '';
  private request: AbortController | undefined;
  /** Counts the questions; only the answer to the last one counts. */
  private turn = 0;
  /** The status that its row told last. Rows know some that the message itself does not. */
  private rowStatus: string | undefined;
  private readonly stopWatching: () => void;

  constructor(
    readonly guid: string,
    private readonly page: Page,
  ) {
    this.stopWatching = watch(
      () => this.row?.status,
      () => this.onRow(),
    );
  }

  /** What is known, also before the message itself is there: its row tells, when it stands in the list. */
  get head(): MessageAnswer {
    return { ...this.row, ...this.record };
  }

  private get row(): MessageListItem | undefined {
    return store.getState().currentList?.find(bareGuid(this.guid)) as MessageListItem | undefined;
  }

  get reading(): Reading | undefined {
    return (
      this.record &&
      readingOf(this.record, {
        emailAddress: userAddress(),
        build: MessagingAPI.buildVersion,
        mayPrintFyeo: App.portalPermissionsManager.isAllowPrintMessageOnFYEOEnabled,
      })
    );
  }

  get isOwn(): boolean {
    const address = userAddress();
    return address !== undefined && this.head.sender?.email === address;
  }

  get ownsConversation(): boolean {
    const owner = this.conversation?.conversationOwner.emailAddress;
    return owner !== undefined && owner === userAddress();
  }

  /** The first message of the thread. */
  get root(): string | undefined {
    return this.conversation?.messageSummaries[0]?.guid;
  }

  /** The password that opened the message; empty when there was none. */
  get typed(): string {
    return this.password;
  }

  /** Asks for the message once more, with the password that opened it. */
  read(): void {
    this.ask(this.password, false);
  }

  unlock(password: string): void {
    this.ask(password, true);
  }

  /** Asks for it as if it had just been opened: a locked message locks again. */
  reopen(): void {
    this.ask('', false);
  }

  /** Takes what its row tells into the record, and reads the message again when it has become something else. */
  follow(row: MessageListItem): void {
    if (!this.record || !isSameGuid(row.guid, this.guid)) return;
    const { status, messageOptions, attachments } = row;
    // for its row, a message that opens once is over as soon as it is read
    if (this.record.expiryGroup === 'OnceOnly' && status === 'Expired') return;
    const isNews = this.isNews(status);
    this.rowStatus = status;
    this.record = {
      ...this.record,
      status,
      attachments,
      messageOptions: { ...this.record.messageOptions, ...messageOptions },
    };
    this.page.onChange();
    if (isNews) this.read();
    else this.page.onTold();
  }

  /** The list may come after the page, and it may be fetched anew and then know more. */
  private onRow(): void {
    if (!this.record) this.page.onChange();
    else if (this.row && this.isNews(this.row.status)) this.follow(this.row);
  }

  private isNews(status: string): boolean {
    return status !== this.rowStatus && status !== this.record?.status;
  }

  /** Nothing that was asked or typed outlives the page. */
  close(): void {
    this.stopWatching();
    this.turn++;
    this.request?.abort();
    this.password = '';
    this.record = undefined;
    this.conversation = undefined;
  }

  private ask(password: string, isUnlocking: boolean): void {
    const turn = ++this.turn;
    this.request?.abort();
    this.isReading = true;
    this.page.onChange();
    this.request = ServiceMessage.getMessage({ messageGuid: this.guid, password }, (answer) => {
      if (turn !== this.turn) return;
      const code = Number(answer.responseStatus?.errorCode);
      if (code === 811) {
        App.checkSessionExpiredAPI(answer, () => turn === this.turn && this.ask(password, isUnlocking));
        return;
      }
      this.isReading = false;
      if (isUnlocking && lockCodes.includes(code)) {
        this.page.onChange();
        this.page.onLocked();
      } else this.take(answer, password);
    });
  }

  private take(answer: MessageAnswer, password: string): void {
    const last = this.record;
    this.record = answer;
    if (answer.responseStatus && this.reading?.state === 'refused') {
      this.record = last;
      this.page.onChange();
      this.page.onFailure(answer.responseStatus);
      return;
    }
    this.password = password;
    this.page.onChange();
    this.announce();
    this.page.onTold();
    if (answer.conversationGuid) this.askForThread(answer.conversationGuid);
  }

  private announce(): void {
    const { state } = this.reading ?? {};
    const guid = convertGuid(this.guid);
    if (state === 'readable') vent.pub('view:message:on:message:read', guid, bareGuid(guid));
    if (state === 'recalled' || state === 'expired' || state === 'shredded')
      vent.pub('check:message:list:message:status', guid, state);
    vent.pub('view:trackleaf:module:set:password:lock', state === 'locked');
  }

  private askForThread(guid: string): void {
    const { turn } = this;
    ServiceMessage.getConversation(guid, (answer) => {
      if (turn !== this.turn) return;
      const { responseStatus } = answer;
      if (!responseStatus) {
        this.conversation = answer;
        this.page.onChange();
        this.page.onThread();
      }
      // the message itself reads well: nobody needs to hear that the service did not answer
      else if (wordsOf(responseStatus))
        onRefusal(answer, () => turn === this.turn && this.askForThread(guid), {
          others: { title: ' ', text: responseStatus.message },
        });
    });
  }
}

const userAddress = () => ServiceUser.Data.settings?.emailAddress;
