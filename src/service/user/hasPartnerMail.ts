import { App } from '#app/App';
import { setting } from '#app/settings';
import { DomainEmailProvider } from './DomainEmailProvider';

declare module '#app/settings' {
  interface Settings {
    /** A substring of the partner's mail server names, and the code of the partner's own portal. */
    PARTNER_MAIL_HOST?: string;
    PARTNER_PORTAL_CODE?: string;
  }
}

/** Whether the partner hosts this address's mailbox. Always false on the partner's own portal. */
export async function hasPartnerMail(emailAddress: string | undefined): Promise<boolean> {
  const host = setting('PARTNER_MAIL_HOST');
  const isPartner = App.getPref().penCode?.toLowerCase() === setting('PARTNER_PORTAL_CODE')?.toLowerCase();
  if (!host || !emailAddress || isPartner) return false;
  return DomainEmailProvider(emailAddress, host);
}
