/*
 * Opens one document for signature and works out the user's part in it. The file view loads the
 * document first, and its success callback then starts reading the signers. Their records become a
 * role, which is fired as a view event. A refresh event repeats the reading for the document
 * already held, and updates from the list can lead to an offer to refresh. At most one reading is
 * kept at a time, in `reading`, and the page loader is shown for as long as it is set.
 */
import { App } from '#app/App';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { countOthersSigned } from '#model/signing/signingRules';
import type { AttachmentRecord, SignatureRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { type Answer, hasAnswered, type ResponseStatus } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { ItemOptions, ItemScreen } from '#view/modules';
import { tellRefusal } from '#view/onRefusal';
import { FileViewHelpers } from '#widgets/file-view/FileViewHelpers';
import { offerRefresh } from '#widgets/files/offerRefresh';
import { signingRole } from './signingRole';

/** An open document for signature: finds the user's part in it, and hands it to the preview and the tracking sheet. */
export class EsignatureViewController implements ItemScreen {
  private readonly view: FileViewHelpers;
  /** Set while the signers are being read. */
  private reading: AbortController | undefined;

  /**
   * The listeners are in place before `initView` starts the view. Its success callback runs
   * `checkSignatures` each time a document has loaded.
   */
  constructor(root: HTMLElement, options: ItemOptions) {
    const onSuccess = ({ guid }: AttachmentRecord) => void this.checkSignatures(guid);
    this.view = new FileViewHelpers(root, { ...options, kind: 'document', onSuccess });
    vent.on('refresh:module:view:item', this.onRefreshItem, this);
    vent.on('api:search:esignatures:single:complete', this.onItemChange, this);
    this.view.initView();
  }

  /**
   * Ends the listeners and the reading before the view, so that neither a late event nor a pending
   * reading is left to act on a destroyed view. `done` is passed on to the view.
   */
  destroy(done?: () => void): void {
    vent.destroy(this);
    this.stopReading();
    this.view.destroy(done);
  }

  /**
   * Ends an earlier reading before it starts its own. `forceReload` is handed through to the view
   * event, and is true only for a refresh.
   */
  private async checkSignatures(guid: string, forceReload = false): Promise<void> {
    this.stopReading();
    this.reading = new AbortController();
    vent.pub('show:main:page:loader', Locale.Attachment.LOADING);
    const answer = await askRenewing<{ signatures?: SignatureRecord[] }>(
      (callback) => ServiceAttachment.getSignatures(guid, callback),
      this.reading.signal,
    );
    this.stopReading();
    // There are three outcomes. Signers lead to a role, with a missing list counting as empty. A
    // refusal by the service closes the document. If no answer came, the document stays open and
    // the view is given a way to retry with the same arguments.
    if (!answer.responseStatus) this.view.fireViewEvent(signingRole(answer.signatures ?? []), forceReload);
    else if (hasAnswered(answer)) closeAndTell(answer.responseStatus);
    else {
      tellRefusal(answer.responseStatus, { offlineBar: true });
      this.view.fail(() => this.checkSignatures(guid, forceReload));
    }
  }

  /**
   * Does nothing if no reading is set, so the loader is hidden only by the reading that showed it.
   * This makes it harmless to call twice.
   */
  private stopReading(): void {
    if (!this.reading) return;
    this.reading.abort();
    this.reading = undefined;
    vent.pub('hide:main:page:loader');
  }

  private onRefreshItem(): void {
    // Before the document has loaded there is no `attachmentInfo`, and the first reading is still
    // to come anyway.
    if (this.view.attachmentInfo) void this.checkSignatures(this.view.attachmentInfo.guid, true);
  }

  private onItemChange(answer: Answer<{ results?: AttachmentRecord[] }>): void {
    const held = this.view.attachmentInfo;
    const [result, ...others] = answer.responseStatus ? [] : (answer.results ?? []);
    // Accepts only an answer with exactly one result that is the open document. Failures, empty
    // answers and longer lists are ignored.
    if (!held || !result || others.length > 0 || !isSameGuid(result.guid, held.guid)) return;
    const isTracked = held.trackingSummary && result.trackingSummary;
    // The user may accept the offer after the document was closed, hence the check at the time of
    // the call. The event comes back to `onRefreshItem`, which reads the signers again.
    const refresh = () => this.view.isMounted && vent.pub('refresh:module:view:item');
    // Offers a refresh only when the count of other signers has grown, for example from 1 to 2. An
    // equal or lower count just replaces the record.
    if (isTracked && countOthersSigned(result) > countOthersSigned(held))
      offerRefresh(App.attachmentPreviewController.isOccupied(), refresh);
    // Has to come after the comparison, which needs the old record. From here on, the next update
    // is measured against this one.
    this.view.attachmentInfo = result;
  }
}

/**
 * Leaves the document's route before showing the refusal. Status 907 gets its own title and text
 * here.
 */
function closeAndTell(status: ResponseStatus): void {
  const { ATTACHMENT_DELETED, ATTACHMENT_DOWNLOAD_FAILED } = Locale.Trackleaf;
  vent.pub('app:clean:route');
  tellRefusal(status, { 907: { title: ATTACHMENT_DELETED, text: ATTACHMENT_DOWNLOAD_FAILED } });
}
