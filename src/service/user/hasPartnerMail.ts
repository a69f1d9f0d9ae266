import { App } from '#app/App';
import '#app/preferences/preferences';
import { setting } from '#app/settings';
import { DomainEmailProvider } from './DomainEmailProvider';

declare module '#app/settings' {
  interface Settings {
    /** Part of the name of the mail servers whose users may move their mail, and the code of the portal that tells them. */
    PARTNER_MAIL_HOST?: string;
    PARTNER_PORTAL_CODE?: string;
  }
}

/** Whether the mail of an address lies at the partner's servers. Nobody needs to know it on the partner's own portal. */
export async function hasPartnerMail(emailAddress: string | undefined): Promise<boolean> {
  const host = setting('PARTNER_MAIL_HOST');
  const isPartner = App.getPref().penCode?.toLowerCase() === setting('PARTNER_PORTAL_CODE')?.toLowerCase();
  if (!host || !emailAddress || isPartner) return false;
  return DomainEmailProvider(emailAddress, host);
}
