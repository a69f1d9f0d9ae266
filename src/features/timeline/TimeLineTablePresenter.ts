import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { bareGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { fullName, knownName, localPart } from '#model/people/contactNames';
import type { TrackedItem } from '#model/tracking/timelineRows';
import type { TrackingRecord } from '#service/ServiceTracking';
import { failedBanner } from '#view/failedPanel';
import { Presenter } from '#view/Presenter';
import { timelineTable } from '#widgets/tracking/timelineTable';
import { utcText } from '#widgets/tracking/utcText';
import './TimeLineTablePresenter.css';

export interface History {
  item: TrackedItem;
  /** Missing if no search has succeeded. */
  records?: TrackingRecord[];
  hasFailed?: boolean;
}

/** The page with one item's history. Mounts itself in its loading state. */
export class TimeLineTablePresenter extends Presenter {
  /** Undefined while loading. */
  private history: History | undefined;

  constructor(
    root: HTMLElement,
    private readonly onRefresh: (known: History) => void,
  ) {
    super(root, { className: 'TimeLineTableView' });
    this.mount();
  }

  showLoading(): void {
    this.history = undefined;
    this.update();
  }

  beginUpdate(history: History): void {
    this.history = history;
    this.update();
  }

  protected template(): TemplateResult {
    const { history } = this;
    const { TRACKLEAF_TIMELINE, PRINT_TRACKLEAF } = Locale.Message;
    return html`
      <div class="toolbar">
        <h2 class="hide-phone">${TRACKLEAF_TIMELINE}</h2>
        <button class="back-btn actionbtn icon-left show-phone" @click=${() => vent.pub('click:back:banner')}>
          ${TRACKLEAF_TIMELINE}
        </button>
        <button class="actionbtn only-icon icon-print" ?disabled=${!history?.item.record} @click=${this.onPrintTlClicked}>
          <span>${PRINT_TRACKLEAF}</span>
        </button>
        <button class="actionbtn only-icon icon-excel" disabled><span>${Locale.ECAMPAIGN.EXCEL_EXPORT}</span></button>
      </div>
      ${history ? this.content(history) : loader()}`;
  }

  private content(history: History): TemplateResult {
    const { item, records, hasFailed } = history;
    const failure = hasFailed ? failedBanner(() => this.onRefresh(history)) : nothing;
    return html`${failure} ${header(item)} ${records ? timelineTable(item, records) : nothing}`;
  }

  private onPrintTlClicked(): void {
    const item = this.history?.item;
    if (!item?.record) return;
    const guid = bareGuid(item.guid);
    vent.pub('set:main:page:loader:print');
    if (item.kind === 'message')
      vent.pub('call:print', 'print:message', { guid, messageData: item.record, printWithTl: false, printTl: true });
    else vent.pub('call:print', 'print:file:tl', { guid, file: item.record });
  }
}

const loader = () => html`
  <div class="AjaxLoaderView" role="status"><span class="ajax-loader-text">${Locale.Timeline.LOADING}</span></div>`;

function header(item: TrackedItem) {
  const head = headOf(item);
  if (!head) return nothing;
  return html`
    <header>
      <h2 class="subject">${head.subject}</h2>
      <dl class="facts">
        <div><dt>${Locale.Message.FROM}</dt><dd>${head.senderName}</dd></div>
        <div><dt>${Locale.View.SENT}</dt><dd>${utcText(head.date)}</dd></div>
      </dl>
    </header>`;
}

function headOf({ kind, record }: TrackedItem) {
  if (!record) return undefined;
  if (kind !== 'message') {
    const { fileName, uploadDate, uploadedBy = '' } = record;
    return { subject: fileName, date: uploadDate, senderName: knownName(uploadedBy) || localPart(uploadedBy) };
  }
  const { subject, date, sender } = record;
  const address = sender && !App.portalPermissionsManager.isHideEmailEnabled ? ` (${sender.email})` : '';
  return { subject: subject || Locale.Message.NO_SUBJECT, date, senderName: fullName(sender ?? {}) + address };
}
