import dayjs from 'dayjs';
import advancedFormat from 'dayjs/plugin/advancedFormat';
import { html, type TemplateResult } from 'lit-html';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import { addEmailAddress } from '../reading/mailHeading';
import type { Meeting } from './Meeting';

const { formatAs } = dateUtils;

export function pageHeading(): TemplateResult {
  // for the ordinal day
  dayjs.extend(advancedFormat);
  return html`
    <p class="meeting-caption">
      <span class="icon-calendar">${Locale.Calendar.TITLE}</span>
      <time>${formatAs(Date.now(), 'dddd > MMM Do')}</time>
    </p>`;
}

export const meetingHeading = ({ subject, from, sentDate }: Meeting): TemplateResult => html`
  <header class="msg-header">
    <h2 class="subject" tabindex="-1">${subject || Locale.Message.NO_SUBJECT}</h2>
    <p class="from">${addEmailAddress({ emailAddress: from })}</p>
    <time class="date">${dateUtils.getShortDate(sentDate)}</time>
  </header>`;

/** The day, and the times beside it. An end that can't be read is left out. */
export function dateBody({ start, end, isAllDay }: Meeting, monthPattern: string): TemplateResult {
  const endText = isAllDay ? '11:59 pm' : formatAs(end, 'h:mm a');
  const until = endText && ` ${Locale.Calendar.TO} ${endText}`;
  return html`
    <p class="day"><span class="month">${formatAs(start, monthPattern)}</span> <b>${formatAs(start, 'D')}</b></p>
    <p class="times">${formatAs(start, 'h:mm a')}${until}</p>`;
}

/** `left` is false once the meeting has started. */
export function countDownBody({ start }: Meeting, monthPattern: string, left: string | false): TemplateResult {
  const { MEETING_STARTS_IN, MEETING_STARTED } = Locale.Calendar;
  return html`
    <p class="day"><span class="month">${formatAs(start, monthPattern)}</span> <b class="icon-clock"></b></p>
    <div data-has-count-down="true">
      <p class="times" role="timer">${left ? `${MEETING_STARTS_IN} ${left}` : MEETING_STARTED}</p>
      <p class="full-date">${formatAs(start, 'lll')}</p>
    </div>`;
}
