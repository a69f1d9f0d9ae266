import { App } from '#app/App';
import { vent } from '#base/bus';
import { GuidMap } from '#base/GuidMap';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { fileChangesOf } from '#model/files/FileChanges';
import { Upload } from '#model/files/Upload';
import type { DraftSignature } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { MessageRecord } from '#service/messages/MessageRecord';
import { requestRemoval } from '#service/messages/requestRemoval';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { type Answer, codeOf, type ResponseStatus } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { Echo } from '#service/transport/MessagingAPI';
import type { Callback } from '#service/transport/operation';
import { guardUnload } from '#view/leaving/guardUnload';
import { tellRefusal } from '#view/onRefusal';
import { type Invitation, isRecipientRefusal } from '#widgets/recipients/recipientRefusals';
import { failedDocuments, isUploading, listedDocuments, whenUploaded } from './listedDocuments';
import { newWizard, type SignerChoice, signerChange, signersOf, type Wizard } from './Wizard';

const messageOptions = {
  allowForward: true,
  allowReply: true,
  allowTracking: true,
  shareTracking: true,
  fyeoType: 'disabled',
};

/**
 * One run of the wizard: its record, and the draft message that the service holds of it. A method that resolves with
 * false has told the user why, unless the run has ended meanwhile.
 */
export class DocumentDraft {
  wizard = newWizard();
  /** The portal permits a signing order. */
  readonly inOrder = App.portalPermissionsManager.isESignatureSigningOrderEnabled;
  private readonly lifetime = new AbortController();
  private messageGuid = '';
  private creating: Promise<boolean> | undefined;
  /**
   * For each document, what the user had chosen when its signers were last stored. While that still holds they are left
   * alone, which keeps an order that was made in the design view.
   */
  private readonly storedFor = new GuidMap<SignerChoice>();
  private wait: AbortController | undefined;
  private hasLoader = false;

  constructor(private readonly onChange: () => void) {
    vent.pub('clear:attachments');
    vent.on('api:set:draft:esignatures:complete', this.onSetDraftEsignaturesComplete, this);
    vent.on('view:compose:sent:check', (guid) => isSameGuid(guid, this.messageGuid) && this.complete(), this);
    guardUnload(() => listedDocuments().length > 0, this.lifetime.signal);
  }

  get hasEnded(): boolean {
    return this.lifetime.signal.aborted;
  }

  /** Leaves the draft at the service as it is, and lets the route change. */
  end(): void {
    if (this.hasEnded) return;
    this.lifetime.abort();
    this.stopWaiting();
    vent.destroy(this);
    this.hideLoader();
    vent.pub('clear:attachments');
    App.composePopupCheck = true;
  }

  /** Returns to the step. The action that needs the uploads is given up. */
  stopWaiting(): void {
    this.wait?.abort();
  }

  change(changes: Partial<Wizard>): void {
    this.wizard = { ...this.wizard, ...changes };
    this.onChange();
  }

  /** Creates the draft unless it exists. After a failure, the next call tries again. */
  create(): Promise<boolean> {
    this.creating ??= this.createMessage();
    return this.creating;
  }

  async saveDraft(): Promise<boolean> {
    if (!(await this.create())) return false;
    const { ESIGNATURE_TITLE, ESIGNATURE_BODY } = Locale.ESIGNATURE.COMPOSE;
    const draft = {
      messageGuid: this.messageGuid,
      subject: ESIGNATURE_TITLE,
      body: `<div>${ESIGNATURE_BODY}</div>`,
      bodyFormat: 'html',
      options: messageOptions,
      recipients: { to: this.wizard.toEmail, cc: this.wizard.ccEmail },
    };
    return Boolean(await this.request<object>((callback) => ServiceMessage.saveMessage(draft, callback)));
  }

  async saveESignOrder(): Promise<boolean> {
    if (this.inOrder && !(await this.awaitUploads())) return false;
    const outdated = listedDocuments()
      .map(Upload.findGuid)
      .filter((guid) => this.keepsSigners(guid) && signerChange(this.storedFor.get(guid), this.wizard) !== 'none');
    for (const guid of outdated) if (!(await this.storeSigners(guid))) return false;
    return !this.hasEnded;
  }

  /** Stores the recipients and the signing order. */
  async store(): Promise<boolean> {
    return (await this.saveDraft()) && this.saveESignOrder();
  }

  /** Resolves with a refusal that concerns the recipients and is not told yet, if there is one. */
  async sendESignature(invitation?: Invitation): Promise<ResponseStatus | undefined> {
    if (!(await this.awaitUploads()) || !(await fileChangesOf(this.messageGuid).settled())) return undefined;
    if (!(await this.store())) return undefined;
    this.hasLoader = true;
    vent.pub('show:main:page:loader', Locale.ESIGNATURE.UPLOADING.CONTENT);
    const answer = await askRenewing<object>((callback) =>
      ServiceMessage.sendMessage(this.messageGuid, '', invitation !== undefined, true, invitation?.craCode, callback),
    );
    this.hideLoader();
    const { responseStatus } = answer;
    if (responseStatus && isRecipientRefusal(responseStatus)) return responseStatus;
    if (await this.isSuccess(answer)) this.complete();
    return undefined;
  }

  /** A message that was sent is kept, and shown as sent. */
  async deleteDraft(): Promise<boolean> {
    const stored = await this.readMessage();
    if (this.hasEnded || this.showIfSent(stored)) return false;
    if (stored.responseStatus && codeOf(stored) === 0) {
      tellRefusal(stored.responseStatus);
      return false;
    }
    const isDeleted = await this.isSuccess(await requestRemoval([this.messageGuid], 'trash'));
    // an upload that has failed would otherwise make the browser ask before the page is left
    if (isDeleted) vent.pub('view:compose:module:discard:draft');
    return isDeleted;
  }

  private complete(): void {
    if (this.hasEnded || this.wizard.status === 'complete') return;
    this.stopWaiting();
    this.change({ status: 'complete', errorMessage: '' });
    vent.pub('clear:attachments');
    vent.pub('refresh:module:list:event');
  }

  private readMessage(): Promise<Answer<MessageRecord>> {
    const { messageGuid } = this;
    return askRenewing((callback) => ServiceMessage.getMessage({ messageGuid, retrieveBody: false }, callback));
  }

  private showIfSent(stored: Answer<MessageRecord>): boolean {
    const isSent = !stored.responseStatus && stored.status.toLowerCase() !== 'draft';
    if (isSent) this.complete();
    return isSent;
  }

  private async createMessage(): Promise<boolean> {
    const answer = await this.request<{ messageGuid: string }>((callback) =>
      vent.pub('api:create:message', { actionCode: 'new' }, callback),
    );
    if (!answer?.messageGuid) {
      this.creating = undefined;
      return false;
    }
    this.messageGuid = answer.messageGuid;
    App.composePopupCheck = false;
    Upload.initMsg(answer.messageGuid);
    return true;
  }

  private async awaitUploads(): Promise<boolean> {
    if (isUploading()) {
      this.wait = new AbortController();
      const { signal } = this.wait;
      this.change({ isWaiting: true });
      await whenUploaded(signal);
      if (this.hasEnded) return false;
      this.change({ isWaiting: false });
      if (signal.aborted) return false;
    }
    const names = failedDocuments().map(({ fileName }) => fileName);
    if (names.length > 0) this.change({ errorMessage: `${Locale.File.FAIL_UPLOAD}: ${names.join(', ')}` });
    return names.length === 0;
  }

  /** Without the permission, only the signers that the design view stored need to follow the signatories. */
  private keepsSigners(attachmentGuid: string): boolean {
    return this.inOrder || this.storedFor.has(attachmentGuid);
  }

  /** Storing replaces the whole list, boxes included, so the boxes are read first. */
  private async storeSigners(attachmentGuid: string): Promise<boolean> {
    const stored = await this.request<{ signatures?: DraftSignature[] }>((callback) =>
      ServiceAttachment.getDraftESignatures({ attachmentGuid }, callback),
    );
    if (!stored) return false;
    const keepsLevels = signerChange(this.storedFor.get(attachmentGuid), this.wizard) === 'removals';
    const signatures = signersOf(this.wizard, stored.signatures ?? [], keepsLevels);
    const answer = await this.request<object>((callback) =>
      ServiceAttachment.setDraftESignatures({ attachmentGuid, signatures }, callback),
    );
    return answer !== undefined;
  }

  private onSetDraftEsignaturesComplete({ responseStatus }: Answer<unknown>, request: Echo): void {
    const { attachmentGuid, signatures } = request as { attachmentGuid: string; signatures?: DraftSignature[] };
    const isListed = listedDocuments().some((file) => isSameGuid(Upload.findGuid(file), attachmentGuid));
    if (responseStatus || !signatures || !isListed) return;
    // a design without an order does not replace an order that the wizard has yet to store
    const hasOrder = signatures.some(({ order }) => order);
    if (hasOrder || !this.keepsSigners(attachmentGuid)) this.storedFor.set(attachmentGuid, this.wizard);
    this.change({ signingOrder: signatures });
  }

  /** Resolves with the response, or with undefined after a failure. */
  private async request<T>(send: (callback: Callback<T>) => unknown): Promise<T | undefined> {
    const answer = await askRenewing(send);
    return (await this.isSuccess(answer)) ? (answer as T) : undefined;
  }

  /** Tells the user why a request failed. The reason may be that the message was sent, and the answer to that lost. */
  private async isSuccess({ responseStatus }: Answer<unknown>): Promise<boolean> {
    if (this.hasEnded || !responseStatus) return !this.hasEnded;
    const isSent = this.messageGuid !== '' && this.showIfSent(await this.readMessage());
    if (!isSent && !this.hasEnded) tellRefusal(responseStatus);
    return false;
  }

  private hideLoader(): void {
    if (this.hasLoader) vent.pub('hide:main:page:loader');
    this.hasLoader = false;
  }
}
