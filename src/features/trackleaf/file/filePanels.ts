/*
 * Builds the two panels of a loaded file: the overview with its name and participants grid, and
 * the tracking details with totals and facts. The data comes from `fileGrid`, `fileTotals` and
 * `fileFacts`, and this code only places it in templates.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { participantsGrid } from '../grid/participantsGrid';
import { facts } from '../parts/facts';
import { panel } from '../parts/panel';
import { subjectLine } from '../parts/subjectLine';
import { fileTotalAction } from '../parts/totalActions';
import { totals } from '../parts/totals';
import type { Sheet, ShownFile } from '../Sheet';
import { currentViewer } from '../viewer';
import { fileFacts, fileTotals } from './fileFacts';
import { fileGrid } from './fileGrid';

/** What the sheet shows of a file once its details have loaded. */
export function filePanels(sheet: Sheet, file: ShownFile, details: AttachmentRecord): TemplateResult[] {
  const { ATTACHMENT_OVERVIEW, ATTACHMENT_DETAILS } = Locale.Trackleaf;
  const { isDocument } = file;
  // Read once, so that the grid and the details are built for the same viewer.
  const viewer = currentViewer();
  // A document loses only its last extension: `lease.v2.docx` becomes `lease.v2`. A file keeps its
  // full name.
  const name = isDocument ? details.fileName.replace(/\.[^.]*$/, '') : details.fileName;
  // Guests get the facts without the totals.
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
