import { App } from '#app/App';
import { vent } from '#base/bus';
import { bareGuid } from '#base/guid';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { isDocument } from '#model/files/fileLook';
import { isSamePerson } from '#model/people/isSamePerson';
import { lastLevel } from '#model/signing/signingRules';
import type { AttachmentRecord, DraftSignature } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { Answer } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { Echo } from '#service/transport/MessagingAPI';
import { tellRefusal } from '#view/onRefusal';
import type { Recipient } from '../draft/Draft';

interface SignerList {
  attachmentGuid: string;
  signatures?: DraftSignature[];
}

async function readSigners(attachmentGuid: string): Promise<Answer<{ signatures: DraftSignature[] }>> {
  const answer = await askRenewing<{ signatures?: DraftSignature[] }>((done) =>
    ServiceAttachment.getDraftESignatures({ attachmentGuid }, done),
  );
  return answer.responseStatus ? answer : { signatures: answer.signatures ?? [] };
}

const storeSigners = (attachmentGuid: string, signatures: DraftSignature[]) =>
  askRenewing<object>((done) => ServiceAttachment.setDraftESignatures({ attachmentGuid, signatures }, done));

/** Who has "Sign Here" labels on the draft's documents. A signer who leaves the To field loses them. */
export class DraftSignatures {
  private readonly documents = new Map<string, SignerList>();
  /** The signers who have left the To field. Their labels may still be stored. */
  private readonly removed = new Set<string>();
  private updatesUnderWay = 0;
  /** Each removal reads what the one before has stored. */
  private updates: Promise<unknown> = Promise.resolve();

  constructor() {
    vent.on('api:set:draft:esignatures:complete', this.onStored, this);
  }

  destroy(): void {
    vent.destroy(this);
  }

  async load(attachments: readonly AttachmentRecord[]): Promise<void> {
    const read = async ({ guid: attachmentGuid }: AttachmentRecord) => {
      const answer = await readSigners(attachmentGuid);
      if (!answer.responseStatus) this.keep({ attachmentGuid, signatures: answer.signatures });
    };
    await Promise.all(attachments.filter(isDocument).map(read));
  }

  /** Calls `remove` at once, or after a question if the recipient has labels. */
  confirmRemoval({ address, text }: Recipient, remove: () => void): void {
    const signers = [...this.documents.values()].flatMap(({ signatures = [] }) => signatures);
    if (!signers.some(({ emailAddress }) => isSamePerson(emailAddress, address))) {
      remove();
      return;
    }
    const { TITLE, MESSAGE, CONFIRM_TEXT } = Locale.Compose.ESIGNATURE_PLACEHOLDERS_REMOVED_WARNING;
    vent.pub('confirm:event', {
      title: TITLE,
      message: fillHtml(MESSAGE, { '{name}': text || address }),
      confirmText: CONFIRM_TEXT,
      // the send that is waiting beneath this question must not go out before the removal
      answersAtOnce: true,
      callback: (isConfirmed) => isConfirmed && remove(),
    });
  }

  /** Takes these people's labels off every document. What fails is repeated before the send. */
  async removeSigners(addresses: readonly string[]): Promise<void> {
    const stays = ({ emailAddress }: DraftSignature) => !addresses.some((one) => isSamePerson(one, emailAddress));
    const changed = [...this.documents.values()].filter(({ signatures = [] }) => !signatures.every(stays));
    if (changed.length === 0) return;

    for (const address of addresses) this.removed.add(address);
    this.updatesUnderWay++;
    vent.pub('show:main:page:loader', Locale.Compose.UPDATING_ESIGNATURE_PLACEHOLDERS);
    // storing replaces the whole list, which a design in another window may have changed
    const store = async ({ attachmentGuid }: SignerList) => {
      const answer = await readSigners(attachmentGuid);
      if (!answer.responseStatus) await storeSigners(attachmentGuid, answer.signatures.filter(stays));
    };
    this.updates = this.updates.then(() => Promise.all(changed.map(store)));
    await this.updates;
    if (--this.updatesUnderWay === 0) vent.pub('hide:main:page:loader');
  }

  /**
   * Before a send: takes off the labels of those who are no signatories any more, and gives the signatories without a place
   * in the signing order the last one, where the design view shows them. Resolves with false once the user knows what has
   * failed.
   */
  async complete(documents: readonly AttachmentRecord[], signatories: readonly string[]): Promise<boolean> {
    await this.updates;
    const hasOrder = App.portalPermissionsManager.isESignatureSigningOrderEnabled;
    const isIn = (people: readonly string[], address: string) => people.some((one) => isSamePerson(one, address));
    const removed = [...this.removed].filter((address) => !isIn(signatories, address));
    if (!hasOrder && removed.length === 0) return true;
    const store = async ({ guid }: AttachmentRecord): Promise<Answer<object>> => {
      const answer = await readSigners(guid);
      if (answer.responseStatus) return answer;
      const signatures = answer.signatures.filter(({ emailAddress }) => !isIn(removed, emailAddress));
      const named = signatures.map(({ emailAddress }) => emailAddress);
      const order = lastLevel(signatures);
      const missing = hasOrder && order > 1 ? signatories.filter((address) => !isIn(named, address)) : [];
      const added = missing.map((emailAddress) => ({ emailAddress, order }));
      const isChanged = added.length > 0 || signatures.length < answer.signatures.length;
      return isChanged ? storeSigners(guid, [...signatures, ...added]) : {};
    };
    const refusal = (await Promise.all(documents.map(store))).find(({ responseStatus }) => responseStatus);
    if (refusal?.responseStatus) tellRefusal(refusal.responseStatus);
    return !refusal;
  }

  /** The design view stores labels too. */
  private onStored({ responseStatus }: Answer<unknown>, { attachmentGuid, signatures }: Echo): void {
    if (!responseStatus) this.keep({ attachmentGuid, signatures } as SignerList);
  }

  private keep(list: SignerList): void {
    this.documents.set(bareGuid(list.attachmentGuid), list);
  }
}
