import { vent } from '#base/bus';
import { convertGuid } from '#base/guid';
import { type Removal, requestRemoval } from '#service/messages/requestRemoval';
import type { Answer } from '#service/transport/answer';
import { tellRefusal, unreachableNotice } from '#view/onRefusal';

/** Moves secure messages into the trash or out of it. */
export const removeMessages = (guids: readonly string[], removal: Removal): Promise<void> =>
  removeItems(guids.map(convertGuid), requestRemoval(guids, removal));

/** Removes the rows of items that a request is deleting or moving. If it fails, the rows return and a notice tells. */
export async function removeItems(guids: string[], request: Promise<Answer<object>>): Promise<void> {
  const outcome = request.then(({ responseStatus }) => !responseStatus);
  vent.pub('list:remove:items', guids, outcome);
  const { responseStatus } = await request;
  if (responseStatus) tellRefusal(responseStatus, { 0: unreachableNotice() });
  else vent.pub('view:message:on:message:bulk:delete:success', guids);
  vent.pub('folder:selector:get:counts');
}
