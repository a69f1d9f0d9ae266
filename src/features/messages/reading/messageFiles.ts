import { html, nothing, type TemplateResult } from 'lit-html';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { downloadFile } from '#widgets/files/downloadFile';
import { fileRow } from '#widgets/files/fileRow';

interface Files {
  attachments: AttachmentRecord[];
  /** Nothing can be fetched before the message is there and open. */
  isClosed: boolean;
  /** What opened the message opens its files, too. */
  password: string;
}

/** The files of a message, to be downloaded. */
export function messageFiles({ attachments, isClosed, password }: Files): TemplateResult | typeof nothing {
  if (attachments.length === 0) return nothing;
  const look = { className: 'tile FileListItemView', isClosed };
  return html`<ul>${attachments.map((file) => fileRow(file, () => downloadFile(file, password || undefined), look))}</ul>`;
}
