import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { foldUp } from './foldUp';

/** A recipient action, and how many recipients performed it. */
export interface TrackingDetail {
  title: string;
  /** Undefined if the user may not see it. */
  count: number | undefined;
  total: number;
  /** The route sub-action that filters the timeline to this action. */
  timeline: string;
}

export const countText = (count: number, total: number): string => `${count}${Locale.Lists.TRACKING_DIVIDER}${total}`;

/** A bar showing `count` out of `total`. Empty if `total` is 0. */
export const progressBar = (count: number, total: number): TemplateResult => html`
  <span class="progress"><span class="tracking-bar" style="inline-size: ${total ? (100 * count) / total : 0}%"></span></span>`;

/** An item's tracking counts, expanded below its tile. Each line links to the item's timeline. */
export function trackingDetails(guid: string, details: TrackingDetail[], onClose: () => void): TemplateResult {
  const open = (subAction: string) => {
    vent.pub('remove:glowhall');
    onClose();
    App.setRoute({ action: ModuleAction.Timeline, guid, subAction });
  };
  const line = ({ title, count, total, timeline }: TrackingDetail) => html`
    <button class="messageTrackingDetails" @click=${() => open(timeline)}>
      <span>${title}</span>
      <b>${count === undefined ? Locale.Common.NOT_AVAILABLE : countText(count, total)}</b>
      ${count === undefined ? nothing : progressBar(count, total)}
    </button>`;
  const close = (event: Event) => foldUp(event, '.tracking-summary', onClose);
  return html`
    <div class="TrackingListView details" @keydown=${(event: KeyboardEvent) => event.key === 'Escape' && close(event)}>
      ${details.map(line)}
      <div class="toolbar">
        <button class="actionbtn icon-clock" @click=${() => open('')}>${Locale.SmartDashboard.TIMELINE}</button>
        <button class="close-icon actionbtn only-icon icon-close" @click=${close}><span>${Locale.MessageList.CLOSE}</span></button>
      </div>
    </div>`;
}
