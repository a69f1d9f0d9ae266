import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { isSamePerson } from '#model/people/isSamePerson';
import type { PageSize } from '#model/signing/geometry';
import type { AttachmentRecord, DraftSignature } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { Answer, ResponseStatus } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { tellRefusal } from '#view/onRefusal';
import {
  addBoxes,
  type Design,
  draftSignatures,
  followOtherWindow,
  isOrdered,
  savedBoxes,
  startingLevels,
} from './Design';
import { cornerPosition, storedCorner } from './qrCorners';
import { keepDesign, type StoredDesign, storeDesign, storeKeptDesigns } from './storeDesign';

export interface DesignOptions {
  guid: string;
  /** The addresses in the message's To field. */
  signatories: readonly string[];
  pages: readonly PageSize[];
  signal: AbortSignal;
  onChange(): void;
}

const empty: Design = { boxes: [], signers: [], levels: false, corner: false, hint: false };

/** Loads, holds and saves the design of one document. */
export class EsignaturePlaceholderController {
  design = empty;
  /** Until "ready", nothing can be changed or saved: a save would erase what could not be loaded. */
  status: 'loading' | 'failed' | 'ready' = 'loading';
  /** The signatures as the service holds them. */
  private saved: DraftSignature[] = [];
  /** The design that was saved last. */
  private stored: Design | undefined;
  /** The last save. The next one waits for it. */
  private saving = Promise.resolve(false);
  private isSaving = false;

  constructor(private readonly options: DesignOptions) {
    options.signal.addEventListener('abort', () => this.isSaving && vent.pub('hide:main:page:loader'));
  }

  async load(): Promise<void> {
    const { guid, pages, signatories, signal, onChange } = this.options;
    this.status = 'loading';
    onChange();
    await storeKeptDesigns();
    const [draft, details] = await Promise.all([
      this.readSignatures(),
      askRenewing<AttachmentRecord>((done) => ServiceAttachment.getAttachmentDetails(guid, done), signal),
    ]);
    if (draft.responseStatus || details.responseStatus) this.status = 'failed';
    else {
      this.saved = draft.signatures;
      const hasLevels = App.portalPermissionsManager.isESignatureSigningOrderEnabled && isOrdered(this.saved);
      const levels = hasLevels && startingLevels(signatories, this.saved);
      this.design = addBoxes({ ...empty, levels, corner: storedCorner(details) }, savedBoxes(this.saved, pages));
      this.status = 'ready';
    }
    onChange();
  }

  /** Applies a change by the user. */
  change(changes: Partial<Design>): void {
    if (this.status !== 'ready') return;
    this.design = { ...this.design, ...changes };
    App.isEsignDesignChanges = true;
    this.options.onChange();
  }

  hideHint(): void {
    this.design = { ...this.design, hint: false };
    this.options.onChange();
  }

  toggleSigningOrder(): void {
    this.change({ levels: !this.design.levels && startingLevels(this.options.signatories, this.saved) });
  }

  /** Resolves with whether the service has stored both the signatures and the QR position, as they are now. */
  save(): Promise<boolean> {
    this.saving = this.saving.then(() => this.design === this.stored || this.store());
    return this.saving;
  }

  /** When the session ends, the design is stored now or, if that fails, at the next sign-in. */
  async saveLast(): Promise<void> {
    if (!App.isEsignDesignChanges || this.status !== 'ready') return;
    const release = keepDesign(this.toStore(this.design));
    if (await this.save()) release();
  }

  private toStore(design: Design): StoredDesign {
    const { guid, pages } = this.options;
    const qrPosition = design.corner ? cornerPosition(design.corner, pages[0]!) : {};
    return { guid, signatures: draftSignatures(design), qrPosition };
  }

  private async store(): Promise<boolean> {
    if (this.status !== 'ready') return false;
    this.isSaving = true;
    vent.pub('show:main:page:loader', Locale.ESIGNATURE.DESIGN.PLACEHOLDERS_SAVING_MESSAGE);
    const current = await this.readSignatures();
    if (!current.responseStatus) this.followOtherWindow(current.signatures);
    const refusal = current.responseStatus ?? (await this.send(this.design));
    this.isSaving = false;
    vent.pub('hide:main:page:loader');
    if (refusal) tellRefusal(refusal);
    return !refusal;
  }

  /** Storing replaces the whole list of signatures, which another window may have changed. */
  private followOtherWindow(current: DraftSignature[]): void {
    const design = followOtherWindow(this.design, this.saved, current, this.options.pages);
    this.saved = current;
    if (design === this.design) return;
    this.design = design;
    this.options.onChange();
  }

  /** Resolves with a refusal, if there is one. */
  private async send(design: Design): Promise<ResponseStatus | undefined> {
    const content = this.toStore(design);
    const refused = await storeDesign(content, this.options.signal);
    if (!refused.signatures) this.saved = content.signatures;
    const refusal = refused.signatures ?? refused.qrPosition;
    if (refusal) return refusal;
    this.stored = design;
    // The keyboard still works under the loader, so the design may have changed meanwhile.
    if (design === this.design) App.isEsignDesignChanges = false;
    return undefined;
  }

  private async readSignatures(): Promise<Answer<{ signatures: DraftSignature[] }>> {
    const { guid, signal } = this.options;
    const answer = await askRenewing<{ signatures?: DraftSignature[] }>(
      (done) => ServiceAttachment.getDraftESignatures({ attachmentGuid: guid }, done),
      signal,
    );
    if (answer.responseStatus) return answer;
    const { signatures = [] } = answer;
    return { signatures: signatures.map((one) => ({ ...one, emailAddress: this.asTyped(one.emailAddress) })) };
  }

  /** The service returns a signer's main address, where the To field may hold an alias or another letter case. */
  private asTyped(address: string): string {
    return this.options.signatories.find((one) => isSamePerson(one, address)) ?? address;
  }
}
