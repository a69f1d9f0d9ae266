import { findAttachment } from '#model/files/attachmentsInfo';
import { onDownloadAllAttachments } from './download/downloadAll';
import { onDownloadAttachment } from './download/downloadAttachment';
import { showDownloadWithIncompleted, showEsignOrDownload } from './download/downloadDocument';
import { downloadFromTile } from './download/downloadFromTile';
import { addAttachmentDeadline, showDeadlineDatepicker } from './draft/deadline';
import {
  designAttachment,
  designAttachmentMobile,
  designAttachmentUnsupported,
  onDesignAttachmentPopup,
} from './draft/designAttachment';
import { deleteAttachment, moveToESignature, onCheckboxChecked } from './draft/draftFiles';
import { onPreviewAttachmentCall, onPreviewAttachmentEx, onTileContentClick, openWithSheet } from './preview/openTile';
import { postViewAttachment, viewInSingleMode } from './preview/otherWindows';
import { prePreviewAttachment } from './preview/prePreviewAttachment';
import {
  isPreviewable,
  onPreviewAttachment,
  onPreviewAttachmentSigned,
  onPreviewAttachmentViewer,
  onSignAttachment,
} from './preview/requestPreview';

/**
 * Everything that can be done with a file. It keeps no state: each function takes the record that `formatAttachment`
 * builds, with the password, if one is known, in its `options`.
 */
export const attachmentManager = {
  findAttachment,

  onDownloadAttachment,
  downloadFromTile,
  onDownloadAllAttachments,
  showEsignOrDownload,
  showDownloadWithIncompleted,

  isPreviewable,
  onPreviewAttachment,
  onPreviewAttachmentSigned,
  onPreviewAttachmentViewer,
  onSignAttachment,
  onPreviewAttachmentEx,
  onPreviewAttachmentCall,
  onTileContentClick,
  openWithSheet,
  viewInSingleMode,
  postViewAttachment,

  prePreviewAttachment,
  designAttachment,
  onDesignAttachmentPopup,
  designAttachmentMobile,
  designAttachmentUnsupported,
  moveToESignature,
  addAttachmentDeadline,
  showDeadlineDatepicker,
  deleteAttachment,
  onCheckboxChecked,
};
