/*
 * Connects the signature page to the service and the event bus: it downloads both pictures at the
 * start, fetches one again after each stored upload and closes the popup on mobile devices when
 * the view is done.
 */
import { App } from '#app/App';
import { vent } from '#base/bus';
import { hasAnswered } from '#service/transport/answer';
import { ask } from '#service/transport/ask';
import type { ItemOptions, ItemScreen } from '#view/modules';
import { whenReconnected } from '#view/onReconnect';
import type { PictureKind } from './canvasSizes';
import { pictureKinds, UserSignatureView } from './UserSignatureView';
import { type UploadResult, uploadPicture } from './uploadPicture';

/** The page of the user's own signature and initials: in the settings or, with a sub-action, as a popup. */
export class UserSignatureViewController implements ItemScreen {
  private readonly view: UserSignatureView;
  private readonly subType: PictureKind | undefined;

  constructor(root: HTMLElement, { route, changes }: ItemOptions) {
    // A sub-action that names no picture kind gives undefined, and the page then behaves as in the
    // settings.
    this.subType = pictureKinds.find((kind) => kind === route.subAction);
    this.view = new UserSignatureView(root, {
      subType: this.subType,
      className: changes.designMode ? 'designMode' : '',
      upload: (kind, picture) => this.upload(kind, picture),
      onDone: () => this.closePopupOnPhone(),
    });
    vent.on('user:signature:close', (close) => this.view.checkForUnsavedChanges(close), this);
    vent.on('user:signature:view:reset', () => this.view.enterView(), this);
    for (const kind of pictureKinds) void this.display(kind);
    if (!document.body.classList.contains('preview-attachment')) vent.pub('trackleaf:hide:view');
  }

  destroy(done?: () => void): void {
    // Removes the listeners registered with this controller as their owner. Downloads still under
    // way end at the `isMounted` check.
    vent.destroy(this);
    this.view.destroy(done);
  }

  /** A refusal leaves the page as it is. */
  private async display(kind: PictureKind): Promise<void> {
    const answer = await ask<string>((done) => vent.pub(`api:download:user:${kind}`, done));
    if (!this.view.isMounted) return;
    if (typeof answer === 'string') this.view.showPicture(kind, answer);
    else if (!hasAnswered(answer)) {
      // Without an answer, the download is tried again after the connection returns.
      whenReconnected(() => void this.display(kind), this);
      // the next answer to any request then counts as a reconnection
      vent.pub('assign:offline:status');
    }
  }

  private async upload(kind: PictureKind, picture: Blob | null): Promise<UploadResult> {
    const result = await uploadPicture(kind, picture);
    // The result is held back until the new picture has been fetched, so the view does not swap
    // the canvas for the old one. Restoring the default passes null and needs this download to
    // learn what to show.
    if (result === 'stored' && this.view.isMounted) await this.display(kind);
    return result;
  }

  private closePopupOnPhone(): void {
    // This asks for the platform, not the screen size, so tablets close their popup too.
    if (this.subType && App.platformInfo.isMobile) vent.pub('close:popup:module');
  }
}
