import { store } from '#app/store';
import type { Order } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { convertGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { type Removal, requestRemoval } from '#service/messages/requestRemoval';
import type { Answer } from '#service/transport/answer';
import { announce } from '#view/announce';
import type { Notices } from '#view/onRefusal';
import { carryOut, tellUndone } from '#view/orders/carryOut';
import { subjectsOf } from './subjectsOf';

/** Moves secure messages into the trash or out of it. */
export const removeMessages = (guids: readonly string[], removal: Removal): Promise<boolean> =>
  removeItems({ kind: removal, guids: guids.map(convertGuid) }, () => requestRemoval(guids, removal));

/**
 * Carries out a deletion or a restoration, whose rows leave at once. If it fails, they return and a notice tells. Resolves
 * with whether the items were removed.
 */
export async function removeItems(
  what: Order & { guids: string[] },
  send: () => Promise<Answer<object>>,
  notices?: Notices,
): Promise<boolean> {
  const { guids } = what;
  const order = { ...what, name: subjectsOf(guids) };
  const request = carryOut(order, send);
  const outcome = request.then(({ responseStatus }) => !responseStatus);
  vent.pub('list:remove:items', guids, outcome);
  const answer = await request;
  if (answer.responseStatus) tellUndone(order, answer, notices);
  else {
    vent.pub('view:message:on:message:bulk:delete:success', guids);
    const { MESSAGES_DELETED, MESSAGES_MOVED } = Locale.Popup;
    // an emptied list has a text of its own
    if (store.getState().currentList.list.length > 0)
      announce(what.kind === 'restore' ? MESSAGES_MOVED : MESSAGES_DELETED);
  }
  vent.pub('folder:selector:get:counts');
  return outcome;
}
