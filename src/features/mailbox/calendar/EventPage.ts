import type { TemplateResult } from 'lit-html';
import type { ItemOptions } from '#view/modules';
import type { AnswerOutcome } from './CalendarProvider';
import { CountDown } from './CountDown';
import type { Meeting, Reply } from './Meeting';
import { MeetingPage } from './MeetingPage';
import { countDownBody, dateBody } from './meetingHeading';
import { calendarOf } from './providers';

const weekdayAndMonth = 'ddd, MMM';

/** The page of an event in the Outlook or the Google calendar. */
export class EventPage extends MeetingPage {
  private readonly provider = calendarOf(this.options.route);
  private readonly countDown = new CountDown(() => this.update());

  constructor(root: HTMLElement, options: ItemOptions) {
    super(root, { ...options, className: 'MeetingPage OutlookEvent' });
    this.provider.onAnswered((outcome) => this.onAnswered(outcome), this);
    this.stops.push(() => this.countDown.stop());
    void this.open();
  }

  protected read() {
    return this.provider.readEvent(this.id, this.options.route.subAction ?? undefined);
  }

  protected override onRead({ start }: Meeting): void {
    this.countDown.startFor(start);
    this.update();
  }

  protected send(reply: Reply) {
    return this.provider.answerEvent(reply, this.id);
  }

  private onAnswered({ eventId, updated }: AnswerOutcome): void {
    if (eventId !== this.id) return;
    if (updated) {
      this.setState(updated.meeting);
      this.onRead(updated.meeting);
    } else void this.load();
  }

  protected when(meeting: Meeting): TemplateResult {
    const { left } = this.countDown;
    return left === undefined ? dateBody(meeting, weekdayAndMonth) : countDownBody(meeting, weekdayAndMonth, left);
  }
}
