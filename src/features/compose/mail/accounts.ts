// The only file of this folder that loads with the compose screen.
import { App } from '#app/App';
import { type MailAccount, mailboxOf, type RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { answerOf, type ConnectorCallback } from '#model/mail/ConnectorAnswer';

const canRead = async (ask: (done: ConnectorCallback) => void) => !(await answerOf(ask)).error;

/** A connected account has a mailbox if its folders are known. If they aren't (yet), its inbox is asked for. */
const hasMailbox: Record<MailAccount, () => boolean | Promise<boolean>> = {
  outlook: () =>
    App.outlookController?.folderRoute !== undefined ||
    canRead((done) => vent.pub('outlook:get:folder', 'inbox', done)),
  google: () =>
    Boolean(App.googleController?.labels?.length) || canRead((done) => vent.pub('google:get:label', 'INBOX', done)),
};

/**
 * The one connected account that sends the notification of a secure message. Without any, the service sends it. Guests of
 * an organisation, for example, have an account there for its files, but no mailbox.
 */
export async function notifyingAccount(route: RouteRecord): Promise<MailAccount | undefined> {
  const byPreference = new Set([mailboxOf(route), App.resourceController.findAuth(), 'outlook', 'google'] as const);
  for (const name of byPreference)
    if (name && App[`${name}Controller`]?.loggedIn && (await hasMailbox[name]())) return name;
  return undefined;
}
