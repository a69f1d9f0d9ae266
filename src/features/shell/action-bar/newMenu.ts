import type { PortalPermissions } from '#app/permissions/permissions';
import type { Texts } from '#locale/Locale';

/** Something that the New menu begins. */
export type NewEntry = 'message' | 'invitation' | 'file' | 'document' | 'scan' | 'audit' | 'campaign' | 'apps';

interface EntryLook {
  text: keyof Texts['Message'];
  /** Class names by which others find the entry, with that of its icon. */
  className: string;
}

export const newEntries: Record<NewEntry, EntryLook> = {
  message: { text: 'SECURE_EMAIL', className: 'compose-button-holder compose-message icon-secure-email' },
  invitation: { text: 'INVITE_NEW_USER', className: 'invite-new-button-holder invite-user icon-user' },
  file: { text: 'SHARE_SECURE_FILE', className: 'compose-upload-attachment-btn share-files icon-lock-note' },
  document: { text: 'DOCUMENT_FOR_APPROVAL', className: 'compose-upload-esignature-btn esignatures icon-ribbon-b' },
  scan: { text: 'SCAN_QR_CODE', className: 'qrcode-btn scan-qr-code icon-qr-code' },
  audit: { text: 'AUDIT_DOCUMENT', className: 'audit-btn audit-document icon-file-text' },
  campaign: { text: 'BULK_CAMPAIGN', className: 'bulk-campaign icon-campaign' },
  apps: { text: 'INSTALL_APPS', className: 'install-apps-btn install-apps icon-install-apps' },
};

const sharing: readonly NewEntry[] = ['file', 'document', 'scan'];

/** The entries by product edition, in the order shown. */
const editions: Partial<Record<number, readonly NewEntry[]>> = {
  0: Object.keys(newEntries) as NewEntry[],
  1: sharing,
  2: sharing,
};

type Rights = Partial<
  Pick<
    PortalPermissions,
    'isESignatureComposeEnabled' | 'isHashValidationEnabled' | 'isQrCodesEnabled' | 'isCampaignEnabled'
  >
>;

/** The entries of a product edition, each with whether this portal and this user may use it. */
export function newMenu(edition: number, mayInvite: boolean, rights: Rights = {}): Map<NewEntry, boolean> {
  const limited: Partial<Record<NewEntry, boolean | undefined>> = {
    invitation: mayInvite,
    document: rights.isESignatureComposeEnabled,
    audit: rights.isHashValidationEnabled,
    campaign: rights.isCampaignEnabled,
    // the smaller editions scan whatever the portal says
    ...(edition === 0 && { scan: rights.isQrCodesEnabled }),
  };
  const mayUse = (entry: NewEntry) => !(entry in limited) || limited[entry] === true;
  return new Map(editions[edition]?.map((entry) => [entry, mayUse(entry)]));
}
