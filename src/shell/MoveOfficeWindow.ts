import { html } from 'lit-html';
import { App } from '../app/App';
import '../app/preferences';
import { QueryString } from '../app/QueryString';
import { setting } from '../app/settings';
import { Locale } from '../locale/Locale';
import { DomainEmailProvider } from '../view/DomainEmailProvider';
import { DockingWindow } from './DockingWindow';

/** Tells people that their mail can move to another provider. */
export class MoveOfficeWindow extends DockingWindow {
  protected body() {
    const { headerText, desc } = Locale.WhatsNew.Slides.Move_Office;
    return html`
      <h2 id="docking-window-title" class="headerText">${headerText} <b class="icon-app-office365">${Locale.IdProvider.LIST.office365}</b></h2>
      <p class="description">${desc}</p>`;
  }
}

/** Whether the page signs somebody in for another program whose mail lies at the partner's servers. */
export async function mayMoveMail(): Promise<boolean> {
  const { rememberMe, emailAddress, penCode } = App.getPref();
  const address = QueryString.get('email') || QueryString.get('e') || (rememberMe && emailAddress);
  const host = setting('PARTNER_MAIL_HOST');
  const isPartner = penCode?.toLowerCase() === setting('PARTNER_PORTAL_CODE')?.toLowerCase();
  if (!App.isAuth || QueryString.get('redirect') !== 'payload' || !address || !host || isPartner) return false;
  return DomainEmailProvider(address, host);
}
