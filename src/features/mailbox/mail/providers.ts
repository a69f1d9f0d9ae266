import { type MailAccount, mailboxOf, type RouteRecord } from '#app/routing/route';
import { gmail } from './gmail';
import type { MailProvider } from './MailProvider';
import { outlook } from './outlook';

const providers: Record<MailAccount, MailProvider> = { outlook, google: gmail };

/** The provider of a mailbox's route. */
export const providerOf = (route: RouteRecord): MailProvider => providers[mailboxOf(route)!];
