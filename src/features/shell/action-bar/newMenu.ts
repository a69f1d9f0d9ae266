import type { PortalPermissions } from '#app/permissions/permissions';
import type { Texts } from '#locale/Locale';

/** An entry of the New menu. */
export type NewEntry = 'message' | 'invitation' | 'file' | 'document' | 'scan' | 'audit' | 'campaign' | 'apps';

interface EntryLook {
  text: keyof Texts['Message'];
  /** Includes the icon class and the classes that other code selects the entry by. */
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

/** Maps each menu entry of a product edition to whether it is enabled for this portal and user. */
export function newMenu(edition: number, mayInvite: boolean, rights: Rights = {}): Map<NewEntry, boolean> {
  const limited: Partial<Record<NewEntry, boolean | undefined>> = {
    invitation: mayInvite,
    document: rights.isESignatureComposeEnabled,
    audit: rights.isHashValidationEnabled,
    campaign: rights.isCampaignEnabled,
    // in the other editions, scanning is enabled regardless of the portal setting
    ...(edition === 0 && { scan: rights.isQrCodesEnabled }),
  };
  const mayUse = (entry: NewEntry) => !(entry in limited) || limited[entry] === true;
  return new Map(editions[edition]?.map((entry) => [entry, mayUse(entry)]));
}
