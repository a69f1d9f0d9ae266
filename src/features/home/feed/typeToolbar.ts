import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';

const toggles = [
  { icon: 'icon-secure-email', types: ['MessageReceived'] },
  { icon: 'icon-eye', types: ['MessageReviewed'] },
  { icon: 'icon-reply', types: ['MessageReplied'] },
  { icon: 'icon-download', types: ['AttachmentDownloaded'] },
  { icon: 'icon-print', types: ['MessagePrinted', 'AttachmentPrinted'] },
  { icon: 'icon-trash-bin', types: ['MessageDeleted', 'AttachmentDeleted'] },
  { icon: 'icon-ribbon-b', types: ['AttachmentEsignSent'] },
  { icon: 'icon-recall', types: ['MessageRecalled'] },
] as const;

const allTypes: string[] = toggles.flatMap(({ types }) => types);

/** Filters the feed by event type. It is hidden: no screen offers the filter yet. */
export function typeToolbar(chosen: string[] = allTypes, onChange: (types: string[]) => void): TemplateResult {
  const toggle = ({ icon, types }: (typeof toggles)[number]) => {
    const own: readonly string[] = types;
    const isOn = chosen.includes(types[0]);
    const next = isOn ? chosen.filter((type) => !own.includes(type)) : [...chosen, ...own];
    return html`
      <button class="actionbtn only-icon ${icon} ${isOn ? '' : 'disabled'}" aria-pressed=${isOn}
        aria-label=${Locale.TimelineTracking[types[0]]} @click=${() => onChange(next)}></button>`;
  };
  return html`<div class="type-toolbar toolbar hide">${Locale.Glowhall.SHOW_TYPES}${toggles.map(toggle)}</div>`;
}
