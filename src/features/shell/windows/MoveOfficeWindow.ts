import { html } from 'lit-html';
import { App } from '#app/App';
import '#app/preferences/preferences';
import { QueryString } from '#app/launch/QueryString';
import { Locale } from '#locale/Locale';
import { hasPartnerMail } from '#service/user/hasPartnerMail';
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
  if (!App.isAuth || QueryString.get('redirect') !== 'payload') return false;
  const { rememberMe, emailAddress } = App.getPref();
  return hasPartnerMail(QueryString.get('email') || QueryString.get('e') || (rememberMe ? emailAddress : undefined));
}
