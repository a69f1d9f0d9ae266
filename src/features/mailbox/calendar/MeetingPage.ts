import { html, type TemplateResult } from 'lit-html';
import { Latest } from '#base/Latest';
import { Locale } from '#locale/Locale';
import { isNotFound } from '#model/mail/ConnectorAnswer';
import { failedPanel } from '#view/failedPanel';
import type { ItemOptions, ItemScreen } from '#view/modules';
import { Presenter } from '#view/Presenter';
import { toRow } from '#widgets/message-tile/toRow';
import { backButton } from '../reading/mailToolbar';
import type { AnswerOutcome } from './CalendarProvider';
import { CountDown } from './CountDown';
import type { Meeting } from './Meeting';
import { MeetingCard } from './MeetingCard';
import './MeetingPage.css';
import { meetingDetails } from './meetingDetails';
import { countDownBody, dateBody, meetingHeading, pageHeading } from './meetingHeading';
import { NotesFrame } from './NotesFrame';
import { calendarOf } from './providers';

const weekdayAndMonth = 'ddd, MMM';

/** The page of an event in the Outlook or the Google calendar. */
export class MeetingPage extends Presenter<ItemOptions> implements ItemScreen {
  private readonly provider = calendarOf(this.options.route);
  private readonly id = this.options.route.guid ?? '';
  private state: Meeting | 'loading' | 'failed' | 'gone' = 'loading';
  private readonly reading = new Latest();
  private readonly countDown = new CountDown(() => this.update());
  private readonly notes = new NotesFrame();
  private readonly card = new MeetingCard(
    (reply) => this.provider.answerEvent(reply, this.id),
    () => this.update(),
  );

  constructor(root: HTMLElement, options: ItemOptions) {
    super(root, { ...options, className: 'MeetingPage OutlookEvent' });
    this.provider.onAnswered((outcome) => this.onAnswered(outcome), this);
    this.mount();
    void this.load();
  }

  protected override onDestroy(): void {
    this.reading.stop();
    this.countDown.stop();
    this.notes.destroy();
  }

  /** A meeting that is on the screen stays there while it is read again, and also if that fails. */
  private async load(): Promise<void> {
    const isShown = typeof this.state === 'object';
    if (!isShown) this.setState('loading');
    const signal = this.reading.begin();
    const answer = await this.provider.readEvent(this.id, this.options.route.subAction ?? undefined);
    if (signal.aborted) return;
    if (!answer.error) this.showMeeting(answer);
    else if (isNotFound(answer)) this.setState('gone');
    else if (!isShown) this.setState('failed');
  }

  private setState(state: MeetingPage['state']): void {
    this.state = state;
    this.update();
  }

  private showMeeting(meeting: Meeting): void {
    this.countDown.startFor(meeting.start);
    this.notes.show(meeting.notes);
    this.setState(meeting);
  }

  private onAnswered({ eventId, updated }: AnswerOutcome): void {
    if (eventId !== this.id) return;
    if (updated) this.showMeeting(updated.meeting);
    else void this.load();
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
    switch (this.state) {
      case 'loading':
        return html`<p class="AjaxLoaderView" role="status"><span class="ajax-loader-text">${Locale.Lists.UPDATING}</span></p>`;
      case 'failed':
        return failedPanel(() => void this.load());
      case 'gone':
        return html`<section class="in-place icon-trash-bin"><h3 aria-level="2">${Locale.Mailbox.MEETING.GONE}</h3></section>`;
      default:
        return html`
          ${meetingHeading(this.state)}
          ${this.card.render(this.state, this.when(this.state))}
          ${meetingDetails(this.state, { account: this.provider.prefix, notes: this.notes.element })}`;
    }
  }

  private when(meeting: Meeting): TemplateResult {
    const { left } = this.countDown;
    return left === undefined ? dateBody(meeting, weekdayAndMonth) : countDownBody(meeting, weekdayAndMonth, left);
  }
}
