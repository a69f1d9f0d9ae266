import { html, nothing, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { type Meeting, type Reply, replies } from './Meeting';
import './MeetingCard.css';

/** The day, the time and the answer of a meeting. */
export class MeetingCard {
  private isAnswering = false;

  constructor(
    /** Resolves when the provider has responded. The list beside the page reports a failure. */
    private readonly send: (reply: Reply) => Promise<unknown>,
    private readonly onChange: () => void,
  ) {}

  render(meeting: Meeting, when: TemplateResult): TemplateResult {
    return html`
      <div class="meeting-card event-${meeting.type} ${meeting.isOrganizer ? 'organizer' : ''}">
        ${Number.isNaN(meeting.start) ? nothing : when}
        ${meeting.canAnswer ? this.answerButtons(meeting) : outcome(meeting)}
      </div>`;
  }

  private answerButtons({ ownAnswer }: Meeting): TemplateResult {
    const { ACCEPT, MAYBE, DECLINE } = Locale.Calendar;
    const labels = { accept: ACCEPT, maybe: MAYBE, decline: DECLINE };
    const button = (reply: Reply) => html`
      <button
        class="btn btn-normal ${reply} icon-${reply} calendar-icon"
        aria-pressed=${reply === ownAnswer}
        aria-disabled=${this.isAnswering || nothing}
        @click=${() => this.answer(reply)}
      >${labels[reply]}</button>`;
    return html`<div class="answers" role="group" aria-label=${Locale.Mailbox.MEETING.YOUR_ANSWER}>${replies.map(button)}</div>`;
  }

  private async answer(reply: Reply): Promise<void> {
    if (this.isAnswering) return;
    this.isAnswering = true;
    this.onChange();
    await this.send(reply);
    this.isAnswering = false;
    this.onChange();
  }
}

/** What a meeting that takes no answer has to say: its cancellation, or the answer that its mail brings. */
function outcome({ type, isCancelled, isOrganizer }: Meeting): TemplateResult | typeof nothing {
  const { MEETING } = Locale.Mailbox;
  if (isCancelled) return html`<p class="outcome icon-decline-outline">${MEETING.CANCELLED}</p>`;
  const reply = replies.find((one) => one === type);
  return reply && !isOrganizer ? html`<p class="outcome icon-${reply}-outline">${MEETING[reply]}</p>` : nothing;
}
