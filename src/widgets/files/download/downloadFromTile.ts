import { showNotice } from '../fileNotices';
import { knownPassword, unlock, withPassword } from '../filePasswords';
import { onDownloadAttachment } from './downloadAttachment';
import { downloadWhenSigned, showEsignOrDownload } from './downloadDocument';
import { type DownloadRequest, tileDownloadStep } from './downloadRules';

const continuations = {
  askToSignFirst: showEsignOrDownload,
  checkSignatures: downloadWhenSigned,
  download: onDownloadAttachment,
};

/** The download of a tile's menu: checks the file's state, and asks about missing signatures. */
export function downloadFromTile(request: DownloadRequest): void {
  const step = tileDownloadStep(request);
  if (step.kind === 'refuse') {
    if (step.notice) showNotice(step.notice);
  } else if (request.isLocked) unlock(request, continuations[step.kind]);
  else continuations[step.kind](withPassword(request, knownPassword(request)));
}
