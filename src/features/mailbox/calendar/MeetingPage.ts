import { html, nothing, type TemplateResult } from 'lit-html';
import { Latest } from '#base/Latest';
import { Locale } from '#locale/Locale';
import { type ConnectorAnswer, isNotFound } from '#model/mail/ConnectorAnswer';
import { failedPanel } from '#view/failedPanel';
import type { ItemOptions, ItemScreen } from '#view/modules';
import { Presenter } from '#view/Presenter';
import { createIFrameMessageViewer, type IFrameMessageViewer } from '#widgets/message-body/IFrameMessageViewer';
import { toRow } from '#widgets/message-tile/toRow';
import { backButton } from '../reading/mailToolbar';
import { type Meeting, type Notes, type Reply, replies } from './Meeting';
import './MeetingPage.css';
import { meetingDetails } from './meetingDetails';
import { meetingHeading, pageHeading } from './meetingHeading';

/** Base class of the pages of an event and of an invitation. A subclass calls `open` at the end of its constructor. */
export abstract class MeetingPage extends Presenter<ItemOptions> implements ItemScreen {
  /** The id of the event or of the mail. */
  protected readonly id = this.options.route.guid ?? '';
  private state: Meeting | 'loading' | 'failed' | 'gone' | 'unreadable' = 'loading';
  private isAnswering = false;
  private readonly reading = new Latest();
  private viewer: IFrameMessageViewer | undefined;
  private shownNotes: string | undefined;

  /** Resolves to undefined if what was fetched describes no meeting. */
  protected abstract read(): Promise<ConnectorAnswer<Meeting> | undefined>;
  /** Resolves when the provider has responded. The list beside the page reports a failure. */
  protected abstract send(reply: Reply, meeting: Meeting): Promise<unknown>;
  /** The card's day and time. */
  protected abstract when(meeting: Meeting): TemplateResult;
  /** Called when a meeting has been read and shown. */
  protected onRead?(meeting: Meeting): void;

  protected async open(): Promise<void> {
    this.mount();
    await this.load();
  }

  protected override onDestroy(): void {
    this.reading.stop();
    this.viewer?.destroy();
  }

  /** A meeting that is on the screen stays there while it is read again, and also if that fails. */
  protected async load(): Promise<void> {
    const isShown = typeof this.state === 'object';
    if (!isShown) this.setState('loading');
    const signal = this.reading.begin();
    const answer = await this.read();
    if (signal.aborted) return;
    if (!answer) this.setState('unreadable');
    else if (!answer.error) {
      this.setState(answer);
      this.onRead?.(answer);
    } else if (isNotFound(answer)) this.setState('gone');
    else if (!isShown) this.setState('failed');
  }

  protected setState(state: MeetingPage['state']): void {
    if (!this.isMounted) return;
    this.state = state;
    this.update();
    this.showNotes(typeof state === 'object' ? state.notes : undefined);
  }

  private showNotes(notes: Notes | undefined): void {
    if (notes?.content === this.shownNotes) return;
    this.shownNotes = notes?.content;
    this.viewer?.destroy();
    const options = { title: Locale.Calendar.SUBTITLE.NOTES, tags: notes?.tags };
    this.viewer = notes && createIFrameMessageViewer(notes, this.root.querySelector('.notes')!, options);
  }

  private async answer(reply: Reply, meeting: Meeting): Promise<void> {
    if (this.isAnswering) return;
    this.isAnswering = true;
    this.update();
    await this.send(reply, meeting);
    this.isAnswering = false;
    this.update();
  }

  // --- Rendering ---

  protected template(): TemplateResult {
    return html`
      <article
        class="DOZ-Message wide"
        aria-busy=${this.state === 'loading'}
        @keydown=${({ key }: KeyboardEvent) => key === 'Escape' && toRow()}
      >
        <div class="msg-actionbar toolbar show-phone">${backButton()}</div>
        ${pageHeading()}
        ${this.content()}
      </article>`;
  }

  private content(): TemplateResult {
    const { GONE, UNREADABLE } = Locale.Mailbox.MEETING;
    const inPlace = (icon: string, text: string) =>
      html`<section class="in-place ${icon}"><h3 aria-level="2">${text}</h3></section>`;
    switch (this.state) {
      case 'loading':
        return html`<p class="AjaxLoaderView" role="status"><span class="ajax-loader-text">${Locale.Lists.UPDATING}</span></p>`;
      case 'failed':
        return failedPanel(() => void this.load());
      case 'gone':
        return inPlace('icon-trash-bin', GONE);
      case 'unreadable':
        return inPlace('icon-caution', UNREADABLE);
      default:
        return html`${meetingHeading(this.state)}${this.card(this.state)}${meetingDetails(this.state)}`;
    }
  }

  private card(meeting: Meeting): TemplateResult {
    return html`
      <div class="meeting-card event-${meeting.type} ${meeting.isOrganizer ? 'organizer' : ''}">
        ${Number.isNaN(meeting.start) ? nothing : this.when(meeting)}
        ${meeting.canAnswer ? this.answerButtons(meeting) : outcome(meeting)}
      </div>`;
  }

  private answerButtons(meeting: Meeting): TemplateResult {
    const { ACCEPT, MAYBE, DECLINE } = Locale.Calendar;
    const labels = { accept: ACCEPT, maybe: MAYBE, decline: DECLINE };
    const button = (reply: Reply) => html`
      <button
        class="btn btn-normal ${reply} icon-${reply} calendar-icon"
        aria-pressed=${reply === meeting.ownAnswer}
        aria-disabled=${this.isAnswering || nothing}
        @click=${() => this.answer(reply, meeting)}
      >${labels[reply]}</button>`;
    return html`<div class="answers" role="group" aria-label=${Locale.Mailbox.MEETING.YOUR_ANSWER}>${replies.map(button)}</div>`;
  }
}

/** What a meeting that takes no answer has to say: its cancellation, or the answer that its mail brings. */
function outcome({ type, isCancelled, isOrganizer }: Meeting): TemplateResult | typeof nothing {
  const { MEETING } = Locale.Mailbox;
  if (isCancelled) return html`<p class="outcome icon-decline-outline">${MEETING.CANCELLED}</p>`;
  const reply = replies.find((one) => one === type);
  return reply && !isOrganizer ? html`<p class="outcome icon-${reply}-outline">${MEETING[reply]}</p>` : nothing;
}
