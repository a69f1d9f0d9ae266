import { html, nothing, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import type { MailParty } from '#model/mail/BasicMail';
import type { OutsideMailRecord } from '../mail/MailProvider';

/** "Name (address)". The address is left out only if the name is the address. */
export function addEmailAddress({ emailAddress }: MailParty): string {
  const { name, address } = emailAddress ?? {};
  return [name, address && address !== name && `(${address})`].filter(Boolean).join(' ');
}

export function mailHeading(mail: OutsideMailRecord, dateText: string): TemplateResult {
  const { NO_SUBJECT, TO, CC, BCC } = Locale.Message;
  const line = (className: string, label: string, parties?: MailParty[] | null) =>
    parties?.length
      ? html`<p class=${className}><b>${label}:</b> ${parties.map(addEmailAddress).join(', ')}</p>`
      : nothing;
  return html`
    <header class="msg-header">
      <h2 class="subject" tabindex="-1">${mail.subject || NO_SUBJECT}</h2>
      <p class="from">${addEmailAddress(mail.from ?? {})}</p>
      <time class="date">${dateText}</time>
      ${line('to', TO, mail.toRecipients)}
      ${line('cc', CC, mail.ccRecipients)}
      ${line('bcc', BCC, mail.bccRecipients)}
    </header>`;
}
