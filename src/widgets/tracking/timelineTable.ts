import { html, nothing, type TemplateResult } from 'lit-html';
import { ref } from 'lit-html/directives/ref.js';
import { App } from '#app/App';
import { Locale } from '#locale/Locale';
import { lookUp } from '#locale/lookUp';
import { nameOf } from '#model/people/nameOf';
import { narrowedType, type TimelineRow, type TrackedItem, timelineRows } from '#model/tracking/timelineRows';
import type { TrackingRecord } from '#service/ServiceTracking';
import { tooltipFactory } from '#view/tooltips/tooltipFactory';
import { type ActionLook, actionLook } from './actionLook';
import './timelineTable.css';
import { utcText } from './utcText';

/** An item's history, narrowed by the current route's sub-action. In print mode it has no controls. */
export function timelineTable(item: TrackedItem, records: TrackingRecord[], printMode = false): TemplateResult {
  const subAction = App.Globals.route?.subAction;
  const rows = timelineRows(item, records, { subAction, printMode });
  const onlyType = narrowedType(item, subAction);
  const hasEmail = item.kind !== 'message' || !App.portalPermissionsManager.isHideEmailEnabled;
  const icon = (trackingClass: string) => actionIcon(trackingClass, actionLook(item.kind, trackingClass), printMode);

  const line = (row: TimelineRow) => html`
    <tr class=${row.trackingClasses.join(' ')}>
      <td class="name">${row.name}</td>
      ${hasEmail ? html`<td class="email">${row.email}</td>` : nothing}
      <td>
        <div class="action">
          <span class="icons">${row.trackingClasses.map(icon)}</span>
          <span>${actionText(row.action)}</span>
          ${printMode ? nothing : recipientsMenu(row)}
        </div>
      </td>
      <td class="date"><time datetime=${row.date}>${utcText(row.date)}</time></td>
    </tr>`;

  return html`
    <table class="timeline-table">
      ${onlyType ? html`<caption>${Locale.Timeline.ACTION}: <b>${actionText(onlyType)}</b></caption>` : nothing}
      <thead>
        <tr>
          <th scope="col">${Locale.File.NAME}</th>
          ${hasEmail ? html`<th scope="col" class="email">${Locale.Account.EMAIL}</th>` : nothing}
          <th scope="col">${Locale.Timeline.ACTION}</th>
          <th scope="col">${Locale.File.DATE}</th>
        </tr>
      </thead>
      <tbody>${rows.map(line)}</tbody>
    </table>
    ${rows.length === 0 ? html`<p class="timeline-note">${Locale.ECAMPAIGN.NO_RECORDS}</p>` : nothing}`;
}

const actionText = (trackingType: string) => lookUp(Locale.TimelineTracking, trackingType) ?? '';

function actionIcon(trackingClass: string, look: ActionLook | undefined, printMode: boolean) {
  if (!look) return nothing;
  const { icon, explanation } = look;
  if (printMode || !explanation) return html`<span class=${icon}></span>`;
  const content = () => html`<div class="tl-tool-tip ${trackingClass}"><p>${explanation}</p></div>`;
  const addTooltip = (element?: Element) =>
    element instanceof HTMLElement && tooltipFactory.create(element, { content, maxWidth: 280 });
  return html`<span class=${icon} role="img" aria-label=${explanation} ${ref(addTooltip)}></span>`;
}

function recipientsMenu({ recipients }: TimelineRow) {
  if (recipients.length === 0) return nothing;
  const { isHideEmailEnabled } = App.portalPermissionsManager;
  return html`
    <div class="dropdown-button recipients">
      <button class="btn-link" aria-expanded="false">${Locale.Message.VIEW_RECIPIENTS}</button>
      <ul class="dropdown">
        ${recipients.map((person) => html`<li>${isHideEmailEnabled ? nameOf(person) : person.email}</li>`)}
      </ul>
    </div>`;
}
