import { mailboxOf } from '#app/routing/route';
import { vent } from '#base/bus';
import type { DOZCompose } from './DOZCompose';

/**
 * Gives the sheet the message, and the parent or stored draft whose options it shows. `isNewer` means that these replace
 * what was switched there.
 */
export function showInSheet({ draft, route }: DOZCompose, isNewer = false): void {
  const { action, guid, originalMessage, fyeoPassword } = draft;
  const mailbox = mailboxOf(route);
  vent.pub('set:trackleaf:message:compose:options', {
    action,
    guid,
    data: originalMessage ? { ...originalMessage, ...(fyeoPassword && { fyeoPassword }) } : false,
    securityOptions: originalMessage?.messageOptions ?? false,
    isNewer,
    ...(mailbox && { [mailbox]: true }),
  });
}
