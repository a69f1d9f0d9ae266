import { html, nothing, type TemplateResult } from 'lit-html';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import { downloadFile } from '#widgets/files/downloadFile';
import { fileRow } from '#widgets/files/fileRow';

interface Files {
  attachments: AttachmentRecord[];
  /** Disables downloads while the message is loading or locked. */
  isClosed: boolean;
  /** The message's password, which also unlocks its files. */
  password: string;
}

/** The open message's attachments, each downloaded on click. */
export function messageFiles({ attachments, isClosed, password }: Files): TemplateResult | typeof nothing {
  if (attachments.length === 0) return nothing;
  const look = { className: 'tile FileListItemView', isClosed };
  return html`<ul>${attachments.map((file) => fileRow(file, () => downloadFile(file, password || undefined), look))}</ul>`;
}
