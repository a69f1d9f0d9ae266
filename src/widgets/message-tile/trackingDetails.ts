import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { countText, getPercentageValue } from '#model/tracking/counts';
import { foldUp } from './foldUp';

/** A recipient action, and how many recipients performed it. */
export interface TrackingDetail {
  title: string;
  /** "2 of 3", or the reason why there is no count. */
  value: string;
  /** From 0 to 100. Without it, the line has no bar. */
  percentage?: number;
  /** The route sub-action that filters the timeline to this action. */
  timeline: string;
}

/** The value of a line. `count` is undefined if the user may not see it. */
export const countOf = (count: number | undefined, total: number): Pick<TrackingDetail, 'value' | 'percentage'> =>
  count === undefined
    ? { value: Locale.Common.NOT_AVAILABLE }
    : { value: countText(count, total), percentage: getPercentageValue(count, total) };

export const percentBar = (percentage: number | undefined): TemplateResult | typeof nothing =>
  percentage === undefined
    ? nothing
    : html`<span class="progress"><span class="tracking-bar" style="inline-size: ${percentage}%"></span></span>`;

/** A bar showing `count` out of `total`. Empty if `total` is 0. */
export const progressBar = (count: number, total: number) => percentBar(getPercentageValue(count, total));

/** An item's tracking counts, expanded below its tile. Each line links to the item's timeline. */
export function trackingDetails(guid: string, details: TrackingDetail[], onClose: () => void): TemplateResult {
  const open = (subAction: string) => {
    vent.pub('remove:glowhall');
    onClose();
    App.setRoute({ action: ModuleAction.Timeline, guid, subAction });
  };
  const line = ({ title, value, percentage, timeline }: TrackingDetail) => html`
    <button class="messageTrackingDetails" @click=${() => open(timeline)}>
      <span>${title}</span>
      <b>${value}</b>
      ${percentBar(percentage)}
    </button>`;
  const close = (event: Event) => foldUp(event, '.tracking-summary', onClose);
  return html`
    <div class="TrackingListView details tracking-region" @keydown=${(event: KeyboardEvent) => event.key === 'Escape' && close(event)}>
      ${details.map(line)}
      <div class="toolbar">
        <button class="actionbtn icon-clock" @click=${() => open('')}>${Locale.SmartDashboard.TIMELINE}</button>
        <button class="close-icon actionbtn only-icon icon-close" @click=${close}><span>${Locale.MessageList.CLOSE}</span></button>
      </div>
    </div>`;
}
