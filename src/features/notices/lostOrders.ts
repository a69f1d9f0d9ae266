import type { Order } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { isOwnAddress } from '#model/people/isOwnAddress';
import type { SignatureRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { hasBeenSent, readDraft } from '#service/messages/sentDraft';
import { type CampaignRecipient, type CampaignRecord, ServiceCampaign } from '#service/ServiceCampaign';
import { keptWork, takeKeptWork } from '#service/session/keptWork';
import type { ResultPage } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { readAllPages } from '#service/transport/readAllPages';

/** Tells the user which orders were not carried out before their last session ended. */
export async function tellLostOrders(): Promise<void> {
  const kept = keptWork('order');
  const areDone = await Promise.all(kept.map(({ work }) => isDone(work as Order)));
  // Taken only now: a page that closes meanwhile leaves them to the next one. Another tab may have told them already.
  const taken = kept.map(({ name }) => takeKeptWork('order', name) as Order[]);
  const lost = taken.filter((_, index) => !areDone[index]).flat();
  if (lost.length === 0) return;
  const { TITLE: title, ORDERS } = Locale.UnfinishedWork.LOST;
  const sentence = ({ kind, name }: Order) => fill(ORDERS[kind], { '%name%': name || Locale.Message.NO_SUBJECT });
  vent.pub('alert:event', { title, text: lost.map(sentence).join('\n') });
}

/** The answer to the last request may have been lost, or have come too late for the page. */
async function isDone(order: Order): Promise<boolean> {
  const { kind, guid, name } = order;
  if (!guid) return false;
  if (kind === 'message' || kind === 'documents') return hasBeenSent(guid);
  if (kind === 'signature' || kind === 'decline') return hasAnswered(guid, kind);
  if (kind === 'campaign' || kind === 'recipients') return hasReachedAll(guid, order);
  return kind === 'upload' && hasArrived(guid, name);
}

async function hasAnswered(guid: string, kind: 'signature' | 'decline'): Promise<boolean> {
  const answer = await askRenewing<{ signatures: SignatureRecord[] }>((callback) =>
    ServiceAttachment.getSignatures(guid, callback),
  );
  if (answer.responseStatus) return false;
  const own = answer.signatures.find(({ user }) => !user?.email || isOwnAddress(user.email));
  return Boolean(kind === 'signature' ? own?.signedDate : own?.declinedDate);
}

/** Whether a campaign has the recipients that were ordered, and leaves nobody out if it was started. */
async function hasReachedAll(guid: string, { kind, addresses }: Order): Promise<boolean> {
  const [campaign, all] = await Promise.all([
    askRenewing<ResultPage<CampaignRecord>>((callback) => ServiceCampaign.getCampaign({ guid }, callback)),
    readAllPages<CampaignRecipient>((page) =>
      askRenewing<ResultPage<CampaignRecipient>>((callback) =>
        ServiceCampaign.searchCampaignRecipients({ guid, page, pageSize: 1000 }, callback),
      ),
    ),
  ]);
  if (campaign.responseStatus || all.responseStatus) return false;
  const status = campaign.results?.[0]?.status;
  const isSent = status === 'InProgress' || (status === 'Completed' && all.results.every((one) => one.messageGuid));
  if (kind === 'campaign') return isSent;
  const known = new Set(all.results.map(({ email }) => email.toLowerCase()));
  const areAdded = addresses?.every((address) => known.has(address.toLowerCase())) ?? false;
  return areAdded && (isSent || status === 'NotStarted');
}

async function hasArrived(messageGuid: string, fileName: string | undefined): Promise<boolean> {
  const message = await readDraft(messageGuid);
  if (message.responseStatus) return false;
  const files = message.attachments?.filter((file) => file.fileName === fileName) ?? [];
  return files.length > 0 && files.every(({ status }) => status === 'Completed');
}
