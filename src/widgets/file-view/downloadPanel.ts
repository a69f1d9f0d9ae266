import { html, nothing, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { convertBytes } from '#base/bytes';
import { Locale } from '#locale/Locale';
import { fileLook } from '#model/files/fileLook';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { fileIcon } from '../files/fileIcon';
import { openSheet } from './openSheet';

/** Stands in for the preview of a file that has none. `file` is undefined while it is locked. */
export function downloadPanel(
  file: AttachmentRecord | undefined,
  onDownload: (file: AttachmentRecord) => void,
): TemplateResult {
  return html`
    <div class="not-preview">
      <div class="toolbar">
        ${App.singleMode.enabled ? nothing : backButton()}
        <button class="sheet-btn actionbtn icon-trackleaf show-phone" @click=${openSheet}>
          <span>${Locale.Message.VIEW_TRACKLEAF}</span>
        </button>
      </div>
      <section class="in-place">
        ${file ? summary(file) : nothing}
        <button class="download-btn btn btn-primary icon-download" ?disabled=${!file} @click=${() => file && onDownload(file)}>
          ${Locale.Trackleaf.DOWNLOAD}
        </button>
      </section>
    </div>`;
}

const summary = (file: AttachmentRecord) => html`
  ${fileIcon(file)}
  <h3 aria-level="2">${fileLook(file).name}</h3>
  <p>${convertBytes(file.fileSize, true)}</p>`;

const backButton = () => html`
  <button class="back-btn actionbtn icon-left" @click=${() => vent.pub('click:back:banner')}>
    <span>${Locale.Shell.BACK}</span>
  </button>`;
