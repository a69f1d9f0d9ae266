import { html } from 'lit-html';
import { App } from '#app/App';
import { ModuleSubAction } from '#app/routing/route';
import { router } from '#app/routing/router';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { fileLook, type NamedFile } from '#model/files/fileLook';
import { Presenter } from '#view/Presenter';
import { openSheet } from '#widgets/file-view/openSheet';
import { fileIcon } from '#widgets/files/fileIcon';
import './AttachmentPreviewView.css';
import { closeOnBack, createPlace, endCloseOnBack, restoreSheet } from './placement';
import { iconButton, sheetButton } from './toolbar';

const leaveSheet = (): void => vent.pub('click:back:banner');

/** Back closes the file's sheet too if it lies over the message's, whose route it shares. */
function showSheet(): void {
  const isOverSheet = App.Globals.route?.subAction === ModuleSubAction.Trackleaf;
  openSheet();
  if (isOverSheet) router.cover(leaveSheet);
}

/** Stands beside the sheet of a file that has no preview, and offers its download. Mounts itself. */
export class UnpreviewablePanel extends Presenter {
  constructor(
    private readonly file: NamedFile,
    private readonly download: () => void,
  ) {
    const place = createPlace();
    super(place.root);
    this.stops.push(place.remove, () => router.uncover(leaveSheet));
    document.body.classList.add('preview-attachment', 'preview-attachment-with-tl');
    this.mount();
    if (App.platformInfo.isMobileSize) showSheet();
    else {
      closeOnBack();
      this.root.querySelector<HTMLElement>('.download-btn')?.focus();
    }
  }

  /** Also returns the sheet to what it showed before. */
  close(): void {
    if (!this.isMounted) return;
    this.destroy();
    endCloseOnBack();
    restoreSheet();
  }

  protected template() {
    return html`
      <div class="toolbar preview-toolbar">
        ${iconButton('back-preview-button', 'icon-left', Locale.Shell.BACK, () => this.close())}
        ${sheetButton()}
      </div>
      <div class="in-place unpreviewable">
        ${fileIcon(this.file)}
        <h3 aria-level="2">${fileLook(this.file).name}</h3>
        <button class="download-btn btn btn-primary icon-download" @click=${() => this.download()}>
          ${Locale.Trackleaf.DOWNLOAD}
        </button>
      </div>`;
  }
}
