import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { Locale } from '#locale/Locale';

/** Sets the document title and favicon to the portal's. */
export function showPortalInTab(): void {
  document.title = `${App.getPref().penName || Locale.View.SECURE_EMAIL} | Quorvel`;
  const icon = Service.getData('public_settings', 'branding')?.imageLinkFavIcon;
  if (icon) document.querySelector<HTMLLinkElement>('#favicon')!.href = icon;
}
