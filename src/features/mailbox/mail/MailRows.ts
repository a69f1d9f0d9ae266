import { currentReader, destinationOf } from '../reading/destination';
import type { CalendarPart } from './carried';
import { GmailInvitations } from './GmailInvitations';
import type { MailProvider } from './MailProvider';
import { type MailListRow, ordinaryRow, recognize } from './mailRow';
import { PortalIcons, penIconOf } from './PortalIcons';
import { SecureOverlay } from './SecureOverlay';
import { isUnchanged, storedRow } from './storedRows';

/** Turns pages of mails into rows, and starts the lookups that complete those rows later. */
export class MailRows {
  private readonly overlay: SecureOverlay;
  private readonly icons = new PortalIcons();
  private readonly invitations = new GmailInvitations();

  constructor(private readonly provider: MailProvider) {
    this.overlay = new SecureOverlay(provider);
  }

  destroy(): void {
    for (const part of [this.overlay, this.icons, this.invitations]) part.destroy();
  }

  /** Leaves out the prompt to connect, and mails that could not be fetched. */
  refactorList(entries: object[]): MailListRow[] {
    const { provider } = this;
    const reader = currentReader();
    const calendarParts = new Map<string, CalendarPart>();
    const page = entries.flatMap((entry) => {
      const mail = provider.toMail(entry);
      if (!mail) return [];
      const recognition = recognize(mail, provider, reader);
      // anybody can name a secure message, and the row must not show it if a click opens the mail itself
      if (recognition.isOwn && !destinationOf(mail, provider.prefix, reader).messageGuid)
        return { row: ordinaryRow(recognition.row, provider) };
      const { calendar } = mail.carried;
      if (calendar && recognition.row.type === 'event') calendarParts.set(mail.id, calendar);
      return recognition;
    });
    this.overlay.addPage(page);
    this.icons.fetchSoon();
    if (provider.prefix === 'google') this.invitations.addPage(calendarParts);
    return page.map(({ row }) => this.withKnown(row));
  }

  /** Adds what earlier lookups have found. An overlaid row stays until a lookup no longer finds its message. */
  private withKnown(mailRow: MailListRow): MailListRow {
    const checked = this.overlay.checked(mailRow);
    const row = { ...checked, penIcon: penIconOf(checked), ...this.invitations.fieldsOf(mailRow.guid) };
    const stored = storedRow(row.guid);
    return stored && ((stored.message && row.secureGuid) || isUnchanged(stored, row)) ? stored : row;
  }
}
