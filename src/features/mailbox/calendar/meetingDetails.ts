import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import type { MailAccount } from '#app/routing/route';
import { isSameAddress } from '#base/isSameAddress';
import { Locale } from '#locale/Locale';
import type { MailAddress } from '#model/mail/BasicMail';
import { EventUtils } from '#model/mail/EventUtils';
import { openOutside } from '#view/openOutside';
import { addEmailAddress } from '../reading/mailHeading';
import type { Attendee, Meeting } from './Meeting';
import './meetingDetails.css';
import { joinText, mapAddress } from './meetingLocation';

const attendeeIcons = [
  ['accept', 'icon-accept'],
  ['decline', 'icon-decline'],
  ['maybe', 'icon-maybe'],
  ['waiting', 'icon-question'],
] as const;

interface FurtherDetails {
  /** Whose calendar has the meeting. */
  account: MailAccount;
  organizer?: MailAddress | undefined;
  /** The frame of the notes, in a `dd`. */
  notes?: HTMLElement | undefined;
}

export function meetingDetails(meeting: Meeting, { account, organizer, notes }: FurtherDetails): TemplateResult {
  const { ADDITIONAL_TITLE, LOCATION, ATTENDEES, NOTES } = Locale.Calendar;
  const attendees = attendeesOf(meeting, account);
  return html`
    <section class="meeting-details">
      <h3>${ADDITIONAL_TITLE}</h3>
      <dl>
        <dt>${LOCATION}</dt>
        <dd class="location">${locationOf(meeting.location)}</dd>
        ${organizer ? html`<dt>${Locale.Mailbox.MEETING.ORGANIZER}</dt><dd>${addEmailAddress({ emailAddress: organizer })}</dd>` : nothing}
        <dt>${ATTENDEES}</dt>
        <dd class="attendees">${attendeeIcons.map(([status, icon]) => attendeeList(attendees, status, icon))}</dd>
        ${notes ? html`<dt>${NOTES}</dt>${notes}` : nothing}
      </dl>
    </section>`;
}

/** The list of attendees may be older than the user's own answer. An invitation's is as it was sent. */
function attendeesOf({ attendees, ownAnswer }: Meeting, account: MailAccount): Attendee[] {
  const ownAddress = App.idProvider?.[account] || undefined;
  return attendees.map((one) =>
    ownAnswer && isSameAddress(one.address, ownAddress) ? { ...one, status: ownAnswer } : one,
  );
}

function locationOf(text: string): TemplateResult | typeof nothing {
  const place = EventUtils.locationParsing(text);
  if (!place.exist) return nothing;
  if (!place.physical)
    return html`
      <button class="link-btn btn btn-normal ${place.type}" @click=${() => openOutside(text)}>${joinText(place)}</button>
      <span class="link">${text}</span>`;
  const map = mapAddress(text);
  const showIfLoaded = ({ target, type }: Event) => (target as Element).toggleAttribute('hidden', type !== 'load');
  return html`
    <p class="place">${text}</p>
    ${map ? html`<img class="map" src=${map} alt="" width="600" height="360" @load=${showIfLoaded} @error=${showIfLoaded}>` : nothing}`;
}

function attendeeList(all: Attendee[], status: NonNullable<Attendee['status']>, icon: string) {
  const attendees = all.filter((one) => one.status === status);
  if (attendees.length === 0) return nothing;
  const textOf = ({ name, address }: Attendee) =>
    status === 'accept' && name === address
      ? `${name} (${address})`
      : addEmailAddress({ emailAddress: { name, address } });
  return html`
    <div class="attendees-${status}">
      <p class="state ${icon}">${Locale.Mailbox.MEETING[status]}</p>
      <ul>${attendees.map((one) => html`<li>${textOf(one)}</li>`)}</ul>
    </div>`;
}
