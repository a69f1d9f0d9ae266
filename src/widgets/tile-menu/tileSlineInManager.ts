import { acceptEventMessage, declineEventMessage, maybeEventMessage } from './rows/accountActions';
import { contactCompose, contactComposeAttachment, contactComposeEsignature } from './rows/contactActions';
import { previewFile, printFile, reviewAndEsign } from './rows/fileActions';
import { deleteMessage, recallMessage, restoreMessage } from './rows/removalActions';
import { forwardMessage, replyAllMessage, replyMessage } from './rows/replyActions';

/**
 * What the menus of list rows do. It keeps no state. Each action takes the row, checks its own preconditions and
 * explains a refusal with an alert.
 */
export const tileSlineInManager = {
  previewFile,
  printFile,
  reviewAndEsign,

  contactCompose,
  contactComposeAttachment,
  contactComposeEsignature,

  replyMessage,
  replyAllMessage,
  forwardMessage,
  restoreMessage,
  deleteMessage,
  recallMessage,

  acceptEventMessage,
  maybeEventMessage,
  declineEventMessage,
};
