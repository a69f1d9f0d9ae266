/*
 * Renders the head of a message from the values it is given and keeps no state of its own. The
 * caller holds the set of unfolded lines, and clicks and keys go back to it through `onUnfold`,
 * with the line names and the wanted state. An undefined `subject` means that the message is still
 * loading, while an empty one is replaced by a text.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { dateUtils } from '#base/dates/dateUtils';
import { Locale } from '#locale/Locale';
import type { LineName, RecipientLine } from '#model/people/recipientLines';

interface Head {
  subject: string | undefined;
  date: string | undefined;
  lines: Record<LineName, RecipientLine>;
  /** The expanded lines, which show every person with their address. */
  unfolded: ReadonlySet<LineName>;
  onUnfold(lines: LineName[], isUnfolded: boolean): void;
}

const recipients = ['to', 'cc', 'bcc'] as const;

/** Subject, date, sender and recipients. Placeholders reserve the space while they load. */
export function messageHeader({ subject, date, lines, unfolded, onUnfold }: Head): TemplateResult {
  const { NO_SUBJECT, VIEW_MORE, VIEW_LESS, TO, CC, BCC } = Locale.Message;
  const isKnown = subject !== undefined;
  const labels = { from: undefined, to: TO, cc: CC, bcc: BCC };

  const line = (name: LineName) => {
    const { short, full } = lines[name];
    // While loading, only sender and "to" reserve a line, as many messages have no cc or bcc. Once
    // the subject is known, an empty line disappears.
    if (!short) return isKnown || name === 'cc' || name === 'bcc' ? nothing : html`<p class=${name}>&nbsp;</p>`;
    const isUnfolded = unfolded.has(name);
    // A click that ends a text selection must not fold the line, or addresses could not be
    // selected for copying. Without a selection object the click counts.
    const toggle = () => getSelection()?.isCollapsed !== false && onUnfold([name], !isUnfolded);
    const onKey = (event: KeyboardEvent) => {
      if (event.key !== 'Enter' && event.key !== ' ') return;
      // Keeps Space from scrolling the page, since a paragraph has no button behaviour of its own.
      event.preventDefault();
      onUnfold([name], !isUnfolded);
    };
    return html`
      <p
        class="${name} ${isUnfolded ? 'unfolded' : 'line'}"
        role="button"
        tabindex="0"
        aria-expanded="${isUnfolded}"
        @click=${toggle}
        @keydown=${onKey}
      >${labels[name] ? html`<b>${labels[name]}:</b> ` : nothing}<span class="name-only">${short}</span><span class="full-name">${full}</span></p>`;
  };

  // The sender is left out, so the button below changes recipient lines only. With "to" unfolded
  // and "cc" folded, it asks to unfold both.
  const present = recipients.filter((name) => lines[name].short);
  const isAllUnfolded = present.every((name) => unfolded.has(name));
  const day = dateUtils.toISO(date);
  return html`
    <header class="msg-header">
      ${isKnown ? html`<h2 class="subject" tabindex="-1">${subject || NO_SUBJECT}</h2>` : html`<p class="subject">&nbsp;</p>`}
      ${line('from')}
      ${day ? html`<time class="date" datetime=${day}>${dateUtils.getFullDate(date)}</time>` : nothing}
      ${recipients.map(line)}
      ${
        present.length > 1
          ? html`
            <button
              class="view-more btn-link show-phone"
              aria-expanded="${isAllUnfolded}"
              @click=${() => onUnfold(present, !isAllUnfolded)}
            >${isAllUnfolded ? VIEW_LESS : VIEW_MORE}</button>`
          : nothing
      }
    </header>`;
}
