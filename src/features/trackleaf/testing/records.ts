import type { PortalPermissions } from '#app/permissions/permissions';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import type { TrackingRecord } from '#service/ServiceTracking';
import type { Viewer } from '../viewer';

export const [sender, ann, bob] = ['sam@x.org', 'ann@x.org', 'bob@x.org'];
export const past = '2020-01-02T12:00:00Z';
export const future = '2999-01-02T12:00:00Z';

export const permissions = {
  isSecureEmailEnabled: true,
  isMessageTrackingEnabled: true,
  isAdvancedTrackingEnabled: true,
  isESignatureManualRemindersEnabled: true,
} as PortalPermissions;

export const viewer = (email: string, changes: Partial<PortalPermissions> = {}, isGuest = false): Viewer => ({
  email,
  isGuest,
  permissions: { ...permissions, ...changes },
});

/** A tracked message from `sender` to `ann` and `bob`. */
export const messageRecord = (changes: MessageAnswer = {}): MessageAnswer => ({
  guid: 'm1',
  subject: 'Clocks',
  status: 'Active',
  date: past,
  sender: { email: sender, firstName: 'Sam' },
  to: [{ email: ann }],
  cc: [{ email: bob }],
  ...changes,
  messageOptions: { fyeoType: 'Disabled', allowTracking: true, shareTracking: true, ...changes.messageOptions },
});

/** A tracked file from `sender` for `ann` and `bob`. */
export const fileRecord = (changes: Partial<AttachmentRecord> = {}): AttachmentRecord => ({
  guid: 'f1',
  fileName: 'Offer.pdf',
  fileSize: 1536,
  type: 'Normal',
  status: 'Completed',
  uploadDate: past,
  uploadedBy: sender,
  recipients: [{ email: ann }, { email: bob }],
  ...changes,
  attachmentOptions: { trackingEnabled: true, trackingShared: true, ...changes.attachmentOptions },
});

export const event = (
  trackingType: string,
  actorUserEmail: string,
  more?: Partial<TrackingRecord>,
): TrackingRecord => ({
  trackingType,
  actorUserEmail,
  date: past,
  ...more,
});
