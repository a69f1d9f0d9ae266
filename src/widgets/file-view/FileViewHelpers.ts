import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import { versionCompare, versionLabel } from '#app/portal/buildGates';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { isOversizedAttachment } from '#model/files/attachmentRules';
import { FileUtils } from '#model/files/FileUtils';
import { isDocument } from '#model/files/fileLook';
import type { SigningRole } from '#model/files/PreviewRequest';
import { formatAttachment } from '#model/files/UIAttachment';
import type { AttachmentOptions, AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import type { Failure } from '#service/transport/answer';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { failedPanel } from '#view/failedPanel';
import type { ItemOptions } from '#view/modules';
import { onRefusal } from '#view/onRefusal';
import { Presenter } from '#view/Presenter';
import { askFilePassword, wrongPassword } from '../files/askFilePassword';
import { onDownloadAttachment } from '../files/download/downloadAttachment';
import { hasPreview } from '../files/fileContext';
import { fileNotices, showNotice } from '../files/fileNotices';
import { downloadPanel } from './downloadPanel';
import './FileViewHelpers.css';

export interface FileViewOptions extends ItemOptions {
  kind: 'file' | 'document';
  /** The file can be previewed, and its password is known if it has one. Call `fireViewEvent` to show it. */
  onSuccess(file: AttachmentRecord): void;
}

/** The refusal of a protected file tells only this much about it. */
type LockedFile = Pick<AttachmentRecord, 'canPreview' | 'attachmentOptions'>;

const containerIds = { file: 'filePreviewContainer', document: 'esignaturePreviewContainer' };

/**
 * The page of an open file or document. It reads the details of the route's guid, refuses a recalled file, asks for the
 * password of a protected one, and offers the download of one that cannot be previewed.
 */
export class FileViewHelpers extends Presenter<FileViewOptions> {
  /** Set once the file may be previewed. */
  attachmentInfo: AttachmentRecord | undefined;
  /** The password that the user typed. It is kept only as long as this page. */
  fyeoPassword: string | undefined;
  /** Set while the download panel stands in for the preview. The file is unknown until it is unlocked. */
  private panel: { file?: AttachmentRecord } | undefined;
  private onShown = this.options.changes.callback;
  private isLoading = false;
  /** Set while the page says that something could not be loaded. */
  private retry: (() => void) | undefined;
  private readonly lifetime = new AbortController();

  constructor(root: HTMLElement, options: FileViewOptions) {
    super(root, { ...options, className: 'FileView' });
  }

  initView(): void {
    this.mount();
    const { guid } = this.options.route;
    if (!guid) return;
    // clicking the row of the open file again, which its controller answers once the file is known
    vent.on('refresh:module:view:item', () => this.attachmentInfo || this.retry?.(), this);
    this.requestDetails(guid);
  }

  /** Shows the preview and the tracking sheet. */
  fireViewEvent(role: SigningRole = {}, forceReload = false): void {
    const { attachmentInfo: file, fyeoPassword } = this;
    if (!file || !this.isMounted) return;
    this.setRetry(undefined);
    const request = {
      ...role,
      guid: file.guid,
      file,
      fileUtils: new FileUtils({ fileName: file.fileName }),
      target: this.root.querySelector<HTMLElement>('.preview-container')!,
      // the signers may have changed since
      onLost: () => this.fail(() => this.options.onSuccess(file)),
      fullscreen: Boolean(App.getPref().fullscreen),
      fromFileList: true,
      fyeoPassword,
      forceReload,
    };
    vent.pub('view:attachment', request, () => this.onPreviewShown());
    this.showSheet(file, role);
  }

  /** Says that something could not be loaded, until `retry` has begun or the preview opens. */
  fail(retry: () => void): void {
    this.setRetry(() => {
      this.setRetry(undefined);
      retry();
    });
  }

  private setRetry(retry: FileViewHelpers['retry']): void {
    this.retry = retry;
    this.update();
  }

  protected template(): TemplateResult {
    const { panel, retry } = this;
    const isEmpty = panel !== undefined || retry !== undefined;
    return html`
      <div id=${containerIds[this.options.kind]} class="preview-container" ?hidden=${isEmpty}></div>
      ${retry ? failedPanel(retry) : panel ? downloadPanel(panel.file, (file) => this.download(file)) : nothing}`;
  }

  protected override onDestroy(): void {
    this.setLoading(false);
    this.lifetime.abort();
    vent.pub('pdfviewer:close');
  }

  /** The route's callback runs once, so that showing the file again does not print it again. */
  private onPreviewShown(): void {
    if (this.isMounted) this.onShown?.();
    this.onShown = undefined;
  }

  private showSheet({ guid }: AttachmentRecord, role: SigningRole = {}): void {
    const { fyeoPassword } = this;
    vent.pub('init:trackleaf:view');
    vent.pub('set:trackleaf:file:view:options', { guid, options: role, esign: role.esign, fyeoPassword });
  }

  private download(attachment: AttachmentRecord): void {
    const file = formatAttachment({ attachment, fyeoPassword: this.fyeoPassword });
    onDownloadAttachment({ ...file, downloadType: 'normal' });
  }

  // --- Details ---

  private requestDetails(guid: string): void {
    if (!this.isMounted) return;
    this.setLoading(true);
    ServiceAttachment.getAttachmentDetails({ guid, password: this.fyeoPassword ?? false }, (answer) => {
      if (!this.isMounted) return;
      this.setLoading(false);
      if (answer.responseStatus) this.onFailure(answer, () => this.requestDetails(guid));
      else this.onDetails(answer);
    });
  }

  private setLoading(isLoading: boolean): void {
    if (isLoading) vent.pub('show:main:page:loader', Locale.Attachment.LOADING);
    else if (this.isLoading) vent.pub('hide:main:page:loader');
    this.isLoading = isLoading;
  }

  private onDetails(file: AttachmentRecord): void {
    if (isRecalled(file)) {
      this.close(noAccess(isDocument(file)));
      return;
    }
    const canPreview = file.canPreview && hasPreview() && !isOversizedAttachment(file);
    this.panel = canPreview ? undefined : { file };
    this.update();
    if (!canPreview) this.showSheet(file);
    else if (this.fyeoPassword) this.onUnlocked(file);
    else this.askPassword(file.attachmentOptions, () => this.onPassword(file));
  }

  /** In single mode the service checks the password first, so that a wrong one leads back to the prompt. */
  private onPassword(file: AttachmentRecord): void {
    if (this.fyeoPassword && App.singleMode.enabled) this.requestDetails(file.guid);
    else this.onUnlocked(file);
  }

  private onUnlocked(file: AttachmentRecord): void {
    this.attachmentInfo = file;
    this.options.onSuccess(file);
  }

  private onFailure(answer: Failure & LockedFile, retry: () => void): void {
    const code = Number(answer.responseStatus.errorCode);
    if (code === 38) this.onLocked(answer, retry);
    else if (code === 907) this.close(unavailable(this.options.kind === 'document'));
    else if (onRefusal(answer, retry, { offlineBar: true })) this.fail(retry);
  }

  // --- Password ---

  private onLocked({ canPreview, attachmentOptions }: LockedFile, retry: () => void): void {
    this.panel = canPreview && hasPreview() ? undefined : {};
    this.update();
    // the file is locked whatever its options say, and a retry without a password would never end
    const fyeoType = attachmentOptions?.fyeoType === 'UniquePassword' ? 'UniquePassword' : 'AccountPassword';
    const ask = () => this.askPassword({ fyeoType }, retry);
    if (this.fyeoPassword) showNotice({ ...wrongPassword(), hideCloseIcon: true, callback: ask, escapecallback: ask });
    else ask();
  }

  /** Continues at once for a file that is not protected. In single mode there is no list to return to. */
  private askPassword(protection: AttachmentOptions | undefined, onEntered: () => void): void {
    if (!this.isMounted) return;
    const onPassword = (password: string) => {
      this.fyeoPassword = password || undefined;
      if (this.isMounted) onEntered();
    };
    const { signal } = this.lifetime;
    askFilePassword(protection, onPassword, {
      isRequired: App.singleMode.enabled,
      onGiveUp: () => this.close(),
      signal,
    });
  }

  private close(notice?: AlertOptions): void {
    if (this.isMounted) vent.pub('app:clean:route');
    if (notice) showNotice(notice);
  }
}

function isRecalled({ guid, hasAccess, shares = [] }: AttachmentRecord): boolean {
  const recalls = shares.filter(({ unshareReason }) => unshareReason === 'Recalled by Message');
  return hasAccess === false && recalls.some(({ assetGuid }) => isSameGuid(assetGuid, guid));
}

const noAccess = (isForDocument: boolean) => (isForDocument ? fileNotices.documentGone() : fileNotices.noAccess(false));

/** The alert for error 907: the file is deleted, or not shared with this user. */
function unavailable(isForDocument: boolean): AlertOptions {
  if (versionCompare(MessagingAPI.buildVersion, versionLabel.T7) >= 0) return noAccess(isForDocument);
  const { TITLE, TEXT } = Locale.ViewMessage.LOGIN_PEN;
  return { title: TITLE, message: fillHtml(TEXT) };
}
