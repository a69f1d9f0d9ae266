import type { TemplateResult } from 'lit-html';
import { mailboxOf } from '#app/routing/route';
import { vent } from '#base/bus';
import type { ItemOptions } from '#view/modules';
import { googleMeeting } from './googleCalendar';
import { invitationSources } from './invitations';
import type { Meeting, Reply } from './Meeting';
import { MeetingPage } from './MeetingPage';
import { dateBody } from './meetingHeading';

/** The page of a mail that brings an invitation, a cancellation or a reply. After an answer, the mail list closes it, except in the trash. */
export class InvitationPage extends MeetingPage {
  private readonly source = invitationSources[mailboxOf(this.options.route)!];

  constructor(root: HTMLElement, options: ItemOptions) {
    super(root, { ...options, className: 'MeetingPage OutlookEventMessage' });
    void this.open();
  }

  protected read() {
    return this.source.read(this.id);
  }

  /** Gmail answers a request through its event in the calendar. The search may call back twice. */
  protected override onRead(meeting: Meeting): void {
    if (meeting.type !== 'request' || !meeting.iCalUID) return;
    vent.pub('google:search:event:uid', meeting.iCalUID, (event) => {
      if (event)
        this.setState({ ...meeting, eventId: event.id, ownAnswer: googleMeeting(event).ownAnswer, canAnswer: true });
      else this.setState(meeting);
    });
  }

  protected async send(reply: Reply, meeting: Meeting): Promise<void> {
    const { error } = await this.source.answer(reply, this.id, meeting.eventId ?? '');
    if (!error) this.setState({ ...meeting, ownAnswer: reply });
  }

  protected when(meeting: Meeting): TemplateResult {
    return dateBody(meeting, 'MMM');
  }
}
