/*
 * Wraps the panels of the shown file in the common pane. They come from `file.panels`, a function
 * held by the file, and the pane stays empty until it and the details exist.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { pane } from '../parts/pane';
import type { Sheet, ShownFile } from '../Sheet';
import { fileTitle } from './fileTitle';

/** The sheet of a secure file or a document for approval. */
export function filePane(sheet: Sheet, file: ShownFile): TemplateResult {
  const { details, isDocument, panels } = file;
  // Missing signers or panels count as a failure too.
  const hasFailed = file.hasFailed || file.lacksSigners || file.lacksPanels;
  const method = html`<span class="method">${fileTitle(isDocument)}</span>`;
  return pane(
    sheet,
    { className: 'file file-trackleaf', method, hasRefresh: true, hasFailed },
    details && panels ? panels(sheet, file, details) : nothing,
  );
}
