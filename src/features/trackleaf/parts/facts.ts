import { html, nothing, type TemplateResult } from 'lit-html';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import { tellUnloaded } from '#view/onRefusal';
import type { Tip } from '../tooltips/tooltips';
import { infoButton } from '../tooltips/withTooltip';
import type { SupportInfo } from './showSupportPopup';

export interface Fact {
  label: string;
  /** A line break is kept. */
  value: string;
  tip?: Tip | undefined;
  className?: string;
  /** Makes the value a button that opens the support window. */
  support?: SupportInfo;
}

/** A list of labelled values. A row that does not apply may be given as `false`. */
export const facts = (rows: ReadonlyArray<Fact | false | undefined>): TemplateResult =>
  html`<dl class="facts">${rows.map((row) => (row ? fact(row) : nothing))}</dl>`;

function fact({ label, value, tip, className = '', support }: Fact): TemplateResult {
  const showSupport = async ({ target }: Event) => {
    const code = await import('./showSupportPopup').catch(tellUnloaded);
    if (support) code?.showSupportPopup(support, target as Element);
  };
  const shown = support
    ? html`<button class="btn-link" aria-haspopup="dialog" @click=${showSupport}>${value}</button>`
    : html`<span class="value">${value}</span>`;
  // a status has a long explanation, which on a phone needs its own button to close
  const info = infoButton(label, tip, { responsive: className.includes('tl-status') });
  return html`<div class=${className}><dt>${label}</dt><dd>${shown}${info}</dd></div>`;
}

/** The long form of a date, or "N/A". */
export const dateFact = (date: string | number | null | undefined): string =>
  dateUtils.getDateTime(date) || Locale.Common.NOT_AVAILABLE;

/** The date until which an item is kept; "Shredded" once it has passed. */
export const retentionFact = (date: string | undefined): string =>
  dateUtils.isPastTime(date) ? Locale.Trackleaf.SHREDDED : dateFact(date);
