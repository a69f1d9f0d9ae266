import { vent } from '#base/bus';
import { bareGuid, convertGuid } from '#base/guid';
import { K7Mailbox } from '#service/legacy/K7Mailbox';
import { legacyFailure } from '#service/legacy/K7RequestHandler';
import { onRefusal } from '#view/onRefusal';

/** The messages that the service is at work on. Asked a second time, it would put them back where they were. */
const underWay = new Set<string>();

/** Moves a message to the trash or back out of it, or deletes it for good. Its row and its page follow the answer. */
export function deleteMessage(guid: string, isForever = false): void {
  const key = bareGuid(guid);
  if (underWay.has(key)) return;
  underWay.add(key);
  K7Mailbox.deleteMessage([convertGuid(guid)], isForever, (result) => {
    underWay.delete(key);
    if (result.success) tellDeleted(guid);
    else onRefusal(legacyFailure(result), () => deleteMessage(guid, isForever));
  });
}

function tellDeleted(guid: string): void {
  // the list closes the message, if it is the one of the route
  vent.pub('list:remove:items', [bareGuid(guid)]);
  vent.pub('list:check:remove:items', [convertGuid(guid)]);
  vent.pub('view:message:on:message:delete:success', convertGuid(guid));
  vent.pub('force:refresh:module:list', true, 'delete-message');
  vent.pub('folder:selector:get:counts');
}
