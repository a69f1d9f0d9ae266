import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction, type RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import type { ListOptions } from '#list/ListOptions';
import { ListPresenter } from '#list/ListPresenter';
import { Locale } from '#locale/Locale';
import { Upload } from '#model/files/Upload';
import { EventUtils, type MeetingLocation } from '#model/mail/EventUtils';
import { openOutside } from '#view/openOutside';
import './CalendarListView.css';
import type { CalendarProvider } from './CalendarProvider';
import type { CalendarRow } from './calendarRow';
import { joinText } from './meetingLocation';

interface CalendarListOptions extends ListOptions {
  provider: CalendarProvider;
}

const itemRoute = ({ guid, calendarId }: CalendarRow): RouteRecord => ({
  action: ModuleAction.View,
  guid,
  subAction: calendarId ?? null,
});

/** Renders the upcoming or the past events. */
export class CalendarListView extends ListPresenter<CalendarRow, CalendarListOptions> {
  constructor(root: HTMLElement, options: CalendarListOptions) {
    super(root, { ...options, className: `${options.provider.listClass} message-module` });
  }

  override onClickTile(row: CalendarRow, event?: Event): void {
    event?.preventDefault();
    if (row.connect || !this.options.provider.isConnected()) this.connect();
    else if (App.portalPermissionsManager.isCalendarEventEnabled) App.setRoute(itemRoute(row));
  }

  private onClickEventButton(row: CalendarRow, { physical, location }: MeetingLocation): void {
    if (physical) this.onClickTile(row);
    else openOutside(location);
  }

  /** Connecting leaves the page, which would end the uploads. */
  private connect(): void {
    const { prefix, texts } = this.options.provider;
    const { TITLE, MESSAGE } = texts().UNABLE_TO_CONNECT;
    if (Upload.clean) vent.pub(`${prefix}:connect`);
    else vent.pub('alert:event', { title: TITLE, text: MESSAGE });
  }

  protected override hasMenu(row: CalendarRow): boolean {
    return super.hasMenu(row) && row.canAnswer;
  }

  protected override tileClass(): string {
    return this.options.provider.tileClass;
  }

  protected tile(row: CalendarRow): TemplateResult {
    return row.connect ? this.connectTile(row) : this.eventTile(row);
  }

  private connectTile(row: CalendarRow): TemplateResult {
    return html`
      <div class="tile-details-holder isread connect status-event">
        ${this.tickBox(row, this.options.provider.icon, row.subject)}
        <button class="content-container" @click=${() => this.onClickTile(row)}>
          <span class="subject">${row.subject}</span>
        </button>
      </div>`;
  }

  private eventTile(row: CalendarRow): TemplateResult {
    const { module, folder } = App.Globals.route ?? {};
    const place = EventUtils.locationParsing(row.location);
    const linkKind = place.physical ? '' : place.type;
    const icon = place.type === 'physical' ? this.options.provider.icon : `icon-calendar-${place.type}`;
    const subject = row.subject || Locale.Message.NO_SUBJECT;
    const eventButton = html`
      <button class="button-line btn alter-active location ${linkKind}" @click=${() => this.onClickEventButton(row, place)}>
        <span class="line">${joinText(place)}</span>
      </button>`;
    const lines = html`
      <span class="line name">${row.name}</span>
      <span class="line subject">${subject}</span>
      <time class="line date">${dateUtils.getShortDateEx(row.date)}</time>`;
    return html`
      <div class="tile-details-holder isread ${linkKind} status-event ${row.canAnswer ? 'show-slide-menu' : ''}">
        ${this.tickBox(row, icon, subject)}
        ${this.tileLink(row, { module, folder, ...itemRoute(row) }, lines)}
        <div class="tile-footer">
          ${answerMark(row)}
          ${place.exist ? eventButton : nothing}
          ${this.menuButton(row)}
        </div>
      </div>`;
  }
}

const answerMark = ({ responseType }: CalendarRow) =>
  responseType
    ? html`<span class="mail-checkbox state icon-${responseType}-outline">${Locale.Mailbox.MEETING[responseType]}</span>`
    : nothing;
