import type { Order } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { isOwnAddress } from '#model/people/isOwnAddress';
import type { SignatureRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { hasBeenSent } from '#service/messages/sentDraft';
import { takeKeptWork } from '#service/session/keptWork';
import { askRenewing } from '#service/transport/ask';

/** Tells the user which orders were not carried out before their last session ended. */
export async function tellLostOrders(): Promise<void> {
  const orders = takeKeptWork('order') as Order[];
  const areDone = await Promise.all(orders.map(isDone));
  const lost = orders.filter((_, index) => !areDone[index]);
  if (lost.length === 0) return;
  const { TITLE: title, ORDERS } = Locale.UnfinishedWork.LOST;
  const sentence = ({ kind, name }: Order) => fill(ORDERS[kind], { '%name%': name || Locale.Message.NO_SUBJECT });
  vent.pub('alert:event', { title, text: lost.map(sentence).join('\n') });
}

/** The answer to the last request may have been lost, or have come too late for the page. */
async function isDone({ kind, guid }: Order): Promise<boolean> {
  if (!guid) return false;
  if (kind === 'message' || kind === 'documents') return hasBeenSent(guid);
  if (kind !== 'signature' && kind !== 'decline') return false;
  const answer = await askRenewing<{ signatures: SignatureRecord[] }>((callback) =>
    ServiceAttachment.getSignatures(guid, callback),
  );
  if (answer.responseStatus) return false;
  const own = answer.signatures.find(({ user }) => !user?.email || isOwnAddress(user.email));
  return Boolean(kind === 'signature' ? own?.signedDate : own?.declinedDate);
}
