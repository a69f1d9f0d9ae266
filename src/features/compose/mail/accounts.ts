// The only file of this folder that loads with the compose screen.
import { App } from '#app/App';
import { type MailAccount, mailboxOf, type RouteRecord } from '#app/routing/route';

/** The one connected account that sends the notification of a secure message. Without any, the service sends it. */
export function notifyingAccount(route: RouteRecord): MailAccount | undefined {
  const byPreference = [mailboxOf(route), App.resourceController.findAuth(), 'outlook', 'google'] as const;
  return byPreference.find((name) => name && App[`${name}Controller`]?.loggedIn) || undefined;
}
