import { html } from 'lit-html';
import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { Locale } from '#locale/Locale';
import { hasPartnerMail } from '#service/user/hasPartnerMail';
import { DockingWindow } from './DockingWindow';

/** A notice that the user's mailbox can be migrated to another provider. */
export class MoveOfficeWindow extends DockingWindow {
  protected body() {
    const { headerText, desc } = Locale.WhatsNew.Slides.Move_Office;
    return html`
      <h2 id="docking-window-title" class="headerText">${headerText} <b class="icon-app-office365">${Locale.IdProvider.LIST.office365}</b></h2>
      <p class="description">${desc}</p>`;
  }
}

/** Whether this is a sign-in on behalf of another app, by a user whose mailbox the partner hosts. */
export async function mayMoveMail(): Promise<boolean> {
  if (!App.isAuth || QueryString.get('redirect') !== 'payload') return false;
  const { rememberMe, emailAddress } = App.getPref();
  return hasPartnerMail(QueryString.get('email') || QueryString.get('e') || (rememberMe ? emailAddress : undefined));
}
