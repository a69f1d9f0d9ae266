import { vent } from '#base/bus';
import { attachmentChanges } from './attachmentChanges';
import { attachmentDetails, forgetDetails } from './attachmentDetails';
import { attachmentDownload } from './attachmentDownload';
import { attachmentSearch } from './attachmentSearch';
import { forgetDraftSigners } from './draftSigners';
import { forgetProof, signing } from './signing';

const services = [attachmentSearch, attachmentDetails, attachmentDownload, signing, attachmentChanges];

/** Clears cached file details, signers and signing credentials, so that the next user cannot use them. */
function forgetUser(): void {
  forgetDetails();
  forgetDraftSigners();
  forgetProof();
}

/** All operations on files and documents for signature. */
export const ServiceAttachment = {
  ...attachmentSearch,
  ...attachmentDetails,
  ...attachmentDownload,
  ...signing,
  ...attachmentChanges,

  bind(): void {
    for (const one of services) one.bind();
    vent.on('api:get:attachment:url', attachmentDownload.getAttachmentUrl);
    vent.on('api:clean:user:settings', forgetUser);
  },

  unbind(): void {
    for (const one of services) one.unbind();
    vent.off('api:get:attachment:url', attachmentDownload.getAttachmentUrl);
    vent.off('api:clean:user:settings', forgetUser);
  },
};
