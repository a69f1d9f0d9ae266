import { html, nothing, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { participantsGrid } from '../grid/participantsGrid';
import { facts } from '../parts/facts';
import { pane, subjectLine } from '../parts/pane';
import { panel } from '../parts/panel';
import { fileTotalAction } from '../parts/totalActions';
import { totals } from '../parts/totals';
import type { Sheet, ShownFile } from '../Sheet';
import { currentViewer } from '../viewer';
import { fileFacts, fileTitle, fileTotals } from './fileFacts';
import { fileGrid } from './fileGrid';

/** The sheet of a secure file or a document for approval. */
export function filePane(sheet: Sheet, file: ShownFile): TemplateResult {
  const { details, isDocument } = file;
  const hasFailed = file.hasFailed || file.lacksSigners;
  const method = html`<span class="method">${fileTitle(isDocument)}</span>`;
  return pane(
    sheet,
    { className: 'file file-trackleaf', method, hasRefresh: true, hasFailed },
    details ? filePanels(sheet, file, details) : nothing,
  );
}

function filePanels(sheet: Sheet, file: ShownFile, details: AttachmentRecord): TemplateResult[] {
  const { ATTACHMENT_OVERVIEW, ATTACHMENT_DETAILS } = Locale.Trackleaf;
  const { isDocument } = file;
  const viewer = currentViewer();
  const name = isDocument ? details.fileName.replace(/\.[^.]*$/, '') : details.fileName;
  return [
    panel(
      sheet,
      { name: 'OVERVIEW', title: ATTACHMENT_OVERVIEW, className: 'file-overview-panel' },
      html`${subjectLine(Locale.File.FILE_NAME, name)} ${participantsGrid(sheet, fileGrid(file, details, viewer))}`,
    ),
    panel(
      sheet,
      { name: 'TRACKING', title: ATTACHMENT_DETAILS, className: 'file-details-panel' },
      html`
        ${viewer.isGuest ? nothing : totals(fileTotals(details, isDocument), (kind) => fileTotalAction(file, kind))}
        ${facts(fileFacts(details, isDocument, viewer.isGuest))}`,
    ),
  ];
}
