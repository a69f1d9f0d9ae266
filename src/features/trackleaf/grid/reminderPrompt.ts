import { html, nothing, render } from 'lit-html';
import { Locale } from '#locale/Locale';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { serviceErrorText } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { carryOut, tellUndone } from '#view/orders/carryOut';
import type { Reminders } from './Grid';

type Progress = 'sending' | 'done';

/**
 * The tooltip content that offers to notify one person again, or all who are pending. Its state ends with it. People
 * read and sign while it is open, so `latest` tells who is pending now.
 */
export function reminderPrompt(
  { item, guid }: Reminders,
  latest: () => Reminders | undefined,
  person: { name: string; email: string },
  offersAll: boolean,
): HTMLElement {
  const { Tooltips, SENDING, DONE } = Locale.Trackleaf;
  const texts = item === 'message' ? Tooltips.TRACKING.UNVIEW : Tooltips.DOCUMENT_TRACKING.UNSIGNED;
  const root = document.createElement('div');
  root.className = 'reminder-prompt';
  const progress = new Map<'one' | 'all', Progress>();
  const pending = () => latest()?.pending ?? [];

  async function send(button: 'one' | 'all'): Promise<void> {
    if (progress.has(button)) return;
    const addresses = button === 'one' ? [person.email] : pending();
    if (addresses.length === 0) return draw();
    progress.set(button, 'sending');
    draw();
    const order = { kind: 'reminder', guid, name: addresses.join(', ') } as const;
    const answer = await carryOut(order, () =>
      askRenewing<object>((callback) =>
        item === 'message'
          ? ServiceMessage.sendNotification(guid, addresses, undefined, callback)
          : ServiceAttachment.sendEsignatureReminder(guid, addresses, callback),
      ),
    );
    const { responseStatus } = answer;
    if (responseStatus) progress.delete(button);
    else progress.set(button, 'done');
    draw();
    if (responseStatus) tellUndone(order, answer, { others: { title: ' ', text: serviceErrorText(responseStatus) } });
  }

  // not `disabled`, which would take the focus away and close the tooltip
  const sendButton = (button: 'one' | 'all', look: string, label: string) => html`
    <button
      class="btn ${look} ${progress.has(button) ? 'disabled' : ''}"
      aria-disabled=${progress.has(button)}
      @click=${() => send(button)}
    >
      ${label}
    </button>`;

  function statusLine() {
    if ([...progress.values()].includes('sending')) return html`<span class="icon-airplane">${SENDING}</span>`;
    return progress.size > 0 ? html`<span class="done icon-check">${DONE}</span>` : nothing;
  }

  function draw(): void {
    render(
      html`
        <p><b>${person.name}</b>${texts.MESSAGE}</p>
        <div class="toolbar">
          ${sendButton('one', 'btn-primary', texts.RESEND)}
          ${offersAll && pending().length > 0 ? sendButton('all', 'btn-normal', texts.RESEND_ALL) : nothing}
        </div>
        <p role="status">${statusLine()}</p>`,
      root,
    );
  }

  draw();
  return root;
}
