import { App } from '#app/App';
import { vent } from '#base/bus';
import { GuidMap } from '#base/GuidMap';
import { isSameGuid } from '#base/guid';
import { Upload } from '#model/files/Upload';
import { isSamePerson } from '#model/people/isSamePerson';
import type { DraftSignature } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { Answer, Failure } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { Echo } from '#service/transport/MessagingAPI';
import { listedDocuments } from './listedDocuments';

/** What the user has chosen in the wizard. */
export interface SignerChoice {
  signatories: readonly string[];
  /** They sign in the order of the fields. */
  signOrder: boolean;
}

/**
 * Stores who signs each document, and in which order: that of the wizard, or one that was made in the design view since
 * the wizard's choice last changed.
 */
export class DocumentSigners {
  /** The portal permits a signing order. */
  readonly inOrder = App.portalPermissionsManager.isESignatureSigningOrderEnabled;
  /** For each document, the choice that its stored signers follow. */
  private readonly storedFor = new GuidMap<SignerChoice>();

  constructor(
    private readonly choice: () => SignerChoice,
    private readonly onStored: (signers: readonly DraftSignature[]) => void,
  ) {
    vent.on('api:set:draft:esignatures:complete', this.onSetDraftEsignaturesComplete, this);
  }

  destroy(): void {
    vent.destroy(this);
  }

  /** Whether the service has yet to learn of the choice. */
  get isChanged(): boolean {
    return this.choice().signatories.length > 0 && this.findOutdated() !== undefined;
  }

  /** Makes the stored signers follow the choice, also one that changes meanwhile. Resolves with the first failure. */
  async store(): Promise<Failure | undefined> {
    for (let guid = this.findOutdated(); guid; guid = this.findOutdated()) {
      const failure = await this.storeFor(guid);
      if (failure) return failure;
    }
    return undefined;
  }

  private findOutdated(): string | undefined {
    return listedDocuments()
      .map(Upload.findGuid)
      .find((guid) => this.isKeptUp(guid) && this.changeSince(guid) !== 'none');
  }

  /** Without a permitted order, only the signers that the design view stored need to follow the signatories. */
  private isKeptUp(attachmentGuid: string): boolean {
    return this.inOrder || this.storedFor.has(attachmentGuid);
  }

  /** Removing people, or adding some below, does not change the order of the others. */
  private changeSince(attachmentGuid: string): 'none' | 'people' | 'order' {
    const previous = this.storedFor.get(attachmentGuid);
    const { signatories, signOrder } = this.choice();
    if (previous?.signOrder !== signOrder) return 'order';
    const remaining = previous.signatories.filter((address) => signatories.includes(address));
    const above = signatories.slice(0, previous.signatories.length);
    if (remaining.join() !== signatories.join() && above.join() !== previous.signatories.join()) return 'order';
    return previous.signatories.length === signatories.length ? 'none' : 'people';
  }

  /** Storing replaces the whole list, boxes included, so the boxes are read first. */
  private async storeFor(attachmentGuid: string): Promise<Failure | undefined> {
    const stored = await askRenewing<{ signatures?: DraftSignature[] }>((callback) =>
      ServiceAttachment.getDraftESignatures({ attachmentGuid }, callback),
    );
    if (stored.responseStatus) return stored;
    const choice = this.choice();
    const signatures = signersOf(choice, stored.signatures ?? [], this.changeSince(attachmentGuid) === 'people');
    const answer = await askRenewing<object>((callback) =>
      ServiceAttachment.setDraftESignatures({ attachmentGuid, signatures }, callback),
    );
    if (answer.responseStatus) return answer;
    // the choice may have changed since the request
    this.storedFor.set(attachmentGuid, choice);
    return undefined;
  }

  private onSetDraftEsignaturesComplete({ responseStatus }: Answer<unknown>, request: Echo): void {
    const { attachmentGuid, signatures } = request as { attachmentGuid: string; signatures?: DraftSignature[] };
    const isListed = listedDocuments().some((file) => isSameGuid(Upload.findGuid(file), attachmentGuid));
    if (responseStatus || !signatures || !isListed) return;
    // a design without an order does not replace an order that the wizard has yet to store
    if (signatures.some(({ order }) => order) || !this.isKeptUp(attachmentGuid))
      this.storedFor.set(attachmentGuid, this.choice());
    this.onStored(signatures);
  }
}

/**
 * The signers to store for a document: the signatories, with the boxes they have. They sign in the wizard's order or,
 * with `keepsLevels`, in the stored one.
 */
function signersOf(
  { signatories, signOrder }: SignerChoice,
  stored: readonly DraftSignature[],
  keepsLevels: boolean,
): DraftSignature[] {
  const signers = signatories.map((emailAddress, index) => {
    const known = stored.find((signer) => isSamePerson(signer.emailAddress, emailAddress));
    const ownOrder = signOrder ? index + 1 : 1;
    return {
      emailAddress,
      order: keepsLevels && known ? known.order || 1 : ownOrder,
      ...(known?.placeholders?.length && { placeholders: known.placeholders }),
    };
  });
  const levels = [...new Set(signers.map(({ order }) => order))].sort((a, b) => a - b);
  return signers.map((signer) => ({ ...signer, order: levels.indexOf(signer.order) + 1 }));
}
