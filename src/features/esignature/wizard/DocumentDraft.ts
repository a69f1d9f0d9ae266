import { App } from '#app/App';
import { ModuleAction, ModuleNames, routeText } from '#app/routing/route';
import { enterRequest, enterWork, type Order } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { fileChangesOf } from '#model/files/FileChanges';
import { Upload } from '#model/files/Upload';
import { leaveTrash } from '#service/messages/requestRemoval';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { deleteDraft, hasBeenSent, isSent, readDraft } from '#service/messages/sentDraft';
import { keepAtPageEnd, keepWork, releaseWork } from '#service/session/keptWork';
import { forgetPlace, openAtRestart } from '#service/session/place';
import type { Answer, ResponseStatus } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { tellRefusal } from '#view/onRefusal';
import { carryOut } from '#view/orders/carryOut';
import { DraftQueue, type KeptDraft, tellChangedElsewhere } from '#widgets/drafts/DraftQueue';
import { findDifference, withoutLeftovers } from '#widgets/files/draft/filesToSend';
import { type Invitation, isRecipientRefusal } from '#widgets/recipients/recipientRefusals';
import { DocumentSigners } from './DocumentSigners';
import { failedDocuments, isUploading, listedDocuments, whenUploaded } from './listedDocuments';
import { draftMessage, newWizard, signatoriesOf, takeOver, type Wizard } from './Wizard';

/**
 * One run of the wizard: its record, and the draft message that the service holds of it. A method that resolves with
 * false has told the user why, unless the run has ended meanwhile.
 */
export class DocumentDraft {
  wizard = newWizard();
  private readonly signers = new DocumentSigners(
    () => ({ signatories: signatoriesOf(this.wizard), signOrder: this.wizard.signOrder }),
    (signingOrder) => this.change({ signingOrder }),
  );
  private readonly lifetime = new AbortController();
  private messageGuid = '';
  private creating: Promise<boolean> | undefined;
  private readonly queue = new DraftQueue(() => draftMessage(this.messageGuid, this.wizard));
  private wait: AbortController | undefined;
  private hasLoader = false;

  constructor(
    private readonly onChange: () => void,
    completeFields: () => void,
  ) {
    this.queue.show = (merged) => this.change(takeOver(this.wizard, merged));
    vent.pub('clear:attachments');
    vent.on('view:compose:sent:check', (guid) => isSameGuid(guid, this.messageGuid) && this.complete(), this);
    const saveLast = () => {
      completeFields();
      return this.saveLast();
    };
    const isUnsaved = () => listedDocuments().length > 0 && (this.queue.isChanged || this.signers.isChanged);
    enterWork({ isUnsaved, saveLast }, this.lifetime.signal);
    keepAtPageEnd(() => (this.queue.isChanged ? this.kept() : undefined), this.lifetime.signal);
  }

  get hasEnded(): boolean {
    return this.lifetime.signal.aborted;
  }

  /** The portal permits a signing order. */
  get inOrder(): boolean {
    return this.signers.inOrder;
  }

  /** Leaves the draft at the service as it is, and lets the route change. */
  end(): void {
    if (this.hasEnded) return;
    this.lifetime.abort();
    this.stopWaiting();
    this.signers.destroy();
    vent.destroy(this);
    this.hideLoader();
    vent.pub('clear:attachments');
    Upload.endMsg();
    if (!App.isBetweenSessions) forgetPlace();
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
    this.rememberPlace();
    return this.isSuccess((await this.queue.save()) ?? {});
  }

  /** The wizard's address would begin another draft after a restart. This one goes on as a message. */
  private rememberPlace(): void {
    const place = { module: ModuleNames.Messages, action: ModuleAction.Compose, guid: this.messageGuid };
    if (!this.hasEnded) openAtRestart(`#${routeText(place)}`);
  }

  /** Stores the recipients and the signing order, also what is typed meanwhile. */
  async store(): Promise<boolean> {
    if (!(await this.saveDraft()) || (this.inOrder && !(await this.awaitUploads()))) return false;
    if (!(await this.isSuccess((await this.signers.store()) ?? {}))) return false;
    return this.queue.isChanged ? this.store() : true;
  }

  /** What goes on as a message after the end of the page or of the session. */
  private kept(): { name: string; work: KeptDraft } | undefined {
    if (!this.messageGuid || listedDocuments().length === 0) return undefined;
    this.rememberPlace();
    return { name: this.messageGuid, work: this.queue.kept };
  }

  /** The last save may fail, or take longer than the session lasts. */
  private async saveLast(): Promise<void> {
    const kept = this.kept();
    if (!kept) return;
    keepWork(kept.name, kept.work);
    const saved = this.queue.save().then((failure) => failure ?? releaseWork(kept.name));
    await Promise.all([saved, !isUploading() && this.signers.store()]);
  }

  /** Resolves with a refusal that concerns the recipients and is not told yet, if there is one. */
  sendESignature(invitation?: Invitation): Promise<ResponseStatus | undefined> {
    const names = listedDocuments().map(({ fileName }) => fileName);
    const order: Order = { kind: 'documents', guid: this.messageGuid, name: names.join(', ') };
    return enterRequest(this.storeAndSend(order, invitation), order);
  }

  private async storeAndSend(order: Order, invitation?: Invitation): Promise<ResponseStatus | undefined> {
    if (!(await this.awaitUploads())) return undefined;
    this.hasLoader = true;
    vent.pub('show:main:page:loader', Locale.ESIGNATURE.UPLOADING.CONTENT);
    const answer = (await this.isReady()) && (await carryOut(order, () => this.send(invitation)));
    this.hideLoader();
    if (!answer) return undefined;
    const { responseStatus } = answer;
    if (responseStatus && isRecipientRefusal(responseStatus)) return responseStatus;
    if (await this.isSuccess(answer, order)) this.complete();
    return undefined;
  }

  /** A message that was sent is kept, and shown as sent. */
  async deleteDraft(): Promise<boolean> {
    // a save that is still to come would take the draft out of the trash
    await this.queue.settled();
    const answer = await deleteDraft(this.messageGuid);
    if (answer === 'sent') this.complete();
    return answer !== 'sent' && this.isSuccess(answer);
  }

  private complete(): void {
    if (this.hasEnded || this.wizard.status === 'complete') return;
    this.stopWaiting();
    forgetPlace();
    this.change({ status: 'complete', errorMessage: '' });
    vent.pub('clear:attachments');
    vent.pub('refresh:module:list:event');
  }

  private async createMessage(): Promise<boolean> {
    const answer = await askRenewing<{ messageGuid: string }>((callback) =>
      ServiceMessage.preCreateMessage({ actionCode: 'new' }, callback),
    );
    if (!(await this.isSuccess(answer)) || answer.responseStatus || !answer.messageGuid) {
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

  /** Whether the service holds what the user sees. */
  private async isReady(): Promise<boolean> {
    const shown = JSON.stringify(this.queue.read());
    if (!(await fileChangesOf(this.messageGuid).settled()) || !(await this.store())) return false;
    const message = this.queue.read();
    if (JSON.stringify(message) !== shown) {
      tellChangedElsewhere(message.subject);
      return false;
    }
    // sent from the trash, the message would stay there
    const [stored] = await Promise.all([readDraft(this.messageGuid), leaveTrash(this.messageGuid)]);
    if (isSent(stored)) this.complete();
    else if (stored.responseStatus) tellRefusal(stored.responseStatus);
    if (stored.responseStatus || this.hasEnded || this.wizard.status === 'complete') return false;
    const files = await withoutLeftovers(stored);
    if (!files || this.hasEnded) return false;
    const attachments = files.map((file) => ({ ...file, isSelected: true }));
    const difference = findDifference(files, () =>
      vent.pub('render:attachments', { messageGuid: stored.guid, model: { attachments }, readonly: false }),
    );
    if (difference) vent.pub('alert:event', difference);
    return !difference;
  }

  private send(invitation?: Invitation): Promise<Answer<object>> {
    return askRenewing((callback) =>
      ServiceMessage.sendMessage(this.messageGuid, '', invitation !== undefined, true, invitation?.craCode, callback),
    );
  }

  /** Tells the user why a request failed. The reason may be that the message was sent, and the answer to that lost. */
  private async isSuccess({ responseStatus }: Answer<unknown>, order?: Order): Promise<boolean> {
    if (this.hasEnded || !responseStatus) return !this.hasEnded;
    if (this.messageGuid && (await hasBeenSent(this.messageGuid))) this.complete();
    else if (!this.hasEnded) tellRefusal(responseStatus, { order });
    return false;
  }

  private hideLoader(): void {
    if (this.hasLoader) vent.pub('hide:main:page:loader');
    this.hasLoader = false;
  }
}
