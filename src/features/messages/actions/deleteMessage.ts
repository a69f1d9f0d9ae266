import { vent } from '#base/bus';
import { bareGuid, convertGuid } from '#base/guid';
import { K7Mailbox } from '#service/legacy/K7Mailbox';
import { legacyFailure } from '#service/legacy/K7RequestHandler';
import { onRefusal } from '#view/onRefusal';

/** Messages with a delete in flight. The operation toggles, so a second request would undo the first. */
const pending = new Set<string>();

/** Moves a message to or from the trash, or deletes it permanently. The UI updates once the service confirms. */
export function deleteMessage(guid: string, isForever = false): void {
  const key = bareGuid(guid);
  if (pending.has(key)) return;
  pending.add(key);
  K7Mailbox.deleteMessage([convertGuid(guid)], isForever, (result) => {
    pending.delete(key);
    if (result.success) publishDeleted(guid);
    else onRefusal(legacyFailure(result), () => deleteMessage(guid, isForever));
  });
}

function publishDeleted(guid: string): void {
  // the list also closes the message if it is open
  vent.pub('list:remove:items', [bareGuid(guid)]);
  vent.pub('list:check:remove:items', [convertGuid(guid)]);
  vent.pub('view:message:on:message:delete:success', convertGuid(guid));
  vent.pub('force:refresh:module:list', true, 'delete-message');
  vent.pub('folder:selector:get:counts');
}
