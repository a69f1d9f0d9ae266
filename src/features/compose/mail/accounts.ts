// The only file of this folder that loads with the compose screen.
import { App } from '#app/App';
import { ModuleNames, type RouteRecord } from '#app/routing/route';

export type AccountName = 'outlook' | 'google';

/** The mailbox that a route lies in. */
export function accountOf({ module }: RouteRecord): AccountName | undefined {
  if (module === ModuleNames.Outlook) return 'outlook';
  return module === ModuleNames.Google ? 'google' : undefined;
}

/** The one connected account that sends the notification of a secure message. Without any, the service sends it. */
export function notifyingAccount(route: RouteRecord): AccountName | undefined {
  const byPreference = [accountOf(route), App.resourceController.findAuth(), 'outlook', 'google'] as const;
  return byPreference.find((name) => name && App[`${name}Controller`]?.loggedIn) || undefined;
}
