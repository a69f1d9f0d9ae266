import { html, nothing, type TemplateResult } from 'lit-html';
import { styleMap } from 'lit-html/directives/style-map.js';
import { Locale } from '#locale/Locale';
import { percentBar } from '../message-tile/trackingDetails';
import type { ExportMode, TrackingWheelItem } from './TrackingWheelItem';

interface WheelState {
  circleSize: number;
  isExporting: boolean;
  onExport(mode: ExportMode, wheel: HTMLElement): void;
}

/** How much of the wheel or bar is filled, from 0 to 100. */
function percentageOf(value: number | string): number {
  const [count, total = 100] = `${value}`.split(Locale.Lists.TRACKING_DIVIDER).map(Number);
  return count && total ? Math.min(Math.floor((100 * count) / total), 100) : 0;
}

export function trackingWheel(item: TrackingWheelItem, state: WheelState): TemplateResult {
  const { id, topTitle, bottomTitle, isHorizontalProgress } = item;
  const value = typeof item.value === 'number' ? Math.floor(item.value) : item.value;
  const percentage = percentageOf(value);
  const classes = [
    isHorizontalProgress ? 'HorizontalProgress' : 'TrackingWheelSimple',
    item.className,
    item.itemClass,
    item.value === 0 && 'disabled',
    item.enableExport && 'enable-export',
    state.isExporting && 'exporting',
  ];
  const isLabelHidden = value === 100 && item.hideHundredPercentValues;
  const label = html`<b class="label ${typeof value === 'number' ? 'percent' : ''}" ?hidden=${isLabelHidden}>${value}</b>`;
  const style = { '--size': `${item.circleSize ?? state.circleSize}px`, '--filled': `${percentage}%` };
  return html`
    <div id=${id ?? nothing} class="charts-container ${classes.filter(Boolean).join(' ')}" style=${styleMap(style)}>
      ${topTitle ? html`<span class="title top">${topTitle}</span>` : nothing}
      ${isHorizontalProgress ? [label, percentBar(percentage)] : html`<div class="pie-wrapper">${label}</div>`}
      ${bottomTitle ? html`<span class="title bottom">${bottomTitle}</span>` : nothing}
      ${exportMenu(item, state)}
    </div>`;
}

function exportMenu(item: TrackingWheelItem, { isExporting, onExport }: WheelState) {
  const { enableExport, localeExport: texts, isHorizontalProgress } = item;
  if (!enableExport || !texts) return nothing;
  const entry = (mode: ExportMode, title: string) => {
    const onClick = (event: Event) => onExport(mode, (event.target as Element).closest('.charts-container')!);
    return html`<li><button class=${mode} @click=${onClick}>${texts.EXPORT} ${title}</button></li>`;
  };
  return html`
    <div class="dropdown-button">
      <button
        class="actionbtn icon-excel ${isExporting ? 'disabled' : ''}"
        aria-expanded="false"
        aria-disabled=${isExporting}
      >${isHorizontalProgress ? texts.EXPORT : texts.EXCEL_EXPORT}<span class="visually-hidden">: ${item.topTitle}</span></button>
      <ul class="dropdown">
        ${entry('exportButtonInclusive', texts.Inclusive)}
        ${entry('exportButtonExclusive', texts.Exclusive)}
      </ul>
    </div>`;
}
