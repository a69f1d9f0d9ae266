import { bytesToSize } from '#base/bytes';
import type { HostMode } from '../platform/platformFlags';
import { versionCompare, versionLabel } from '../portal/buildGates';
import type { PublicSettings, ServiceSettings, ServiceSwitch, Switch, UserSettings } from '../portal/portalSettings';
import { isGuest } from './userLevel';

/** The inputs from which permissions are derived. Those not loaded yet are undefined. */
export interface PermissionSources {
  settings?: ServiceSettings | undefined;
  publicSettings?: PublicSettings | undefined;
  userSettings?: UserSettings | undefined;
  preferences: PermissionPreferences;
  clientVersion: { Major: number; Minor: number; Build: number };
  /** Build of the portal's server. */
  build?: string | undefined;
  mode: HostMode;
  offeredFeatures?: OfferedFeature[] | undefined;
  /** Running in the browser extension, whatever `mode` is. */
  isExtension?: boolean | undefined;
  isEdge?: boolean | undefined;
  isMobileSize?: boolean | undefined;
  /** This installation serves one portal only. */
  isSinglePortal?: boolean | undefined;
  /** The page was launched with the `consumerMode` parameter. */
  isConsumerLaunch?: boolean | undefined;
  /** The user has connected Microsoft 365. */
  isMicrosoftConnected?: boolean | undefined;
  hasFingerprintReader?: boolean | undefined;
}

/** The preferences that affect permissions. Sign-in writes them. */
export interface PermissionPreferences {
  /** Whether the portal named by `consumer-code` offers sign-in through external providers. */
  'consumer-auth'?: unknown;
  'consumer-code'?: unknown;
  penCode?: unknown;
  ssoType?: unknown;
  hasArchive?: boolean;
}

/**
 * Features that stay off unless the deployment lists them in `OFFERED_FEATURES`, each with the portal's switch that
 * then decides. A feature without a switch is on once it is listed.
 */
const offered = {
  google: 'enableGSuiteConnectivity',
  box: 'enableBoxConnectivity',
  dropbox: 'enableDropboxConnectivity',
  quickbooks: 'enableQuickbooksConnectivity',
  salesforce: 'enableSalesforceConnectivity',
  dynamics: 'enableMicrosoftDynamicsConnectivity',
  adobeSign: 'enableAdobeSignConnectivity',
  sharepoint: 'enableSharepointConnectivity',
  docuSign: 'enableDocuSignConnectivity',
  filePicker: undefined,
  fillablePdf: undefined,
} satisfies Record<string, ServiceSwitch | undefined>;

export type OfferedFeature = keyof typeof offered;

const MiB = 1024 ** 2;
const GiB = 1024 ** 3;

export type PortalPermissions = ReturnType<typeof portalPermissions>;
export type UserPermissions = ReturnType<typeof userPermissions>;

/** Derives the portal and user flags. Pure, so nothing carries over from an earlier user. */
export function permissions(sources: PermissionSources): { portal: PortalPermissions; user: UserPermissions } {
  return { portal: portalPermissions(sources), user: userPermissions(sources) };
}

const isOn = (feature?: Switch) => feature?.enabled === true;

/** Campaigns need a wide page: not a phone, the browser extension or the add-in pane. */
export const hasRoomForCampaigns = ({ mode, isMobileSize }: Pick<PermissionSources, 'mode' | 'isMobileSize'>) =>
  !isMobileSize && !['mobile', 'chrome', 'o365'].includes(mode);

function portalPermissions(sources: PermissionSources) {
  const { settings, publicSettings, userSettings, preferences, clientVersion, build, mode } = sources;
  const has = (name: ServiceSwitch) => isOn(settings?.[name]);
  const isSet = (name: ServiceSwitch) => Boolean(settings?.[name]?.enabled);
  const isKnown = Boolean(settings);
  const isSecure = has('secureEmail');
  const isBasic = has('basicEncryption');
  const isFull = isKnown && !isBasic;
  /** Older portals have no switch for these features, so a missing switch means enabled. */
  const hasUnlessOff = (name: ServiceSwitch) => isKnown && (!settings?.[name] || (isSecure && has(name)));
  const isVersion6 = clientVersion.Major >= 6;

  const isConfidentialHidden =
    Number(publicSettings?.sso?.enabled) === 1 ||
    (preferences['consumer-auth'] === true && preferences.penCode === preferences['consumer-code']);

  // Up to this build, the server enabled tracking by user group.
  const isTrackingByGroup = userSettings && versionCompare(build, versionLabel.RC5plus) <= 0;
  const isTrackingOn = has('advancedTracking') || Boolean(userSettings && !settings?.advancedTracking);

  const isESignatureEnabled = hasUnlessOff('eSignatures');
  const isESignatureDeadlineEnabled = isSet('enableESignatureDeadline');
  const isESignatureInPlaceEnabled = isSet('enableESignatureInPlace');
  const isMessageQrCodesEnabled = settings?.messageQrCodes === 'Enabled';
  const isAttachmentQrCodesEnabled = settings?.attachmentQrCodes === 'Enabled';
  const isESignatureQrCodesEnabled = settings?.eSignatureQrCodes === 'Enabled';

  const isInOffice = mode === 'o365';
  const mayConnect = isKnown && !isGuest(userSettings) && !isInOffice && !(mode === 'chrome' && sources.isEdge);
  const isOffered = (feature: OfferedFeature) => {
    const portalSwitch = offered[feature];
    return Boolean(sources.offeredFeatures?.includes(feature)) && (!portalSwitch || isSet(portalSwitch));
  };
  const connects = (feature: OfferedFeature) => mayConnect && isOffered(feature);
  const connections = {
    isO365ConnectivityEnabled:
      mayConnect && Boolean(sources.isMicrosoftConnected) && preferences.ssoType === 'microsoft',
    isGoogleConnectivityEnabled: connects('google'),
    isBoxConnectivityEnabled: connects('box'),
    isDropboxConnectivityEnabled: connects('dropbox'),
    isQuickbooksConnectivityEnabled: connects('quickbooks'),
    isSalesforceConnectivityEnabled: connects('salesforce'),
    isMicrosoftDynamicsConnectivityEnabled: connects('dynamics'),
    isAdobeSignConnectivityEnabled: connects('adobeSign'),
    isSharepointConnectivityEnabled: connects('sharepoint'),
    isDocuSignConnectivityEnabled: connects('docuSign'),
  };

  return {
    clientVersion,
    isVersion6,

    // sign-in page
    isSinglePortal: Boolean(sources.isSinglePortal),
    isKeepMeLoggedInEnabled: isOn(publicSettings?.keepMeLoggedIn),
    isRememberMeEnabled: isOn(publicSettings?.rememberMe),
    /** Languages can be chosen before the sign-in. */
    isPublicLocalizationEnabled: isOn(publicSettings?.localization),
    isSingleSignOnEnabled: Boolean(publicSettings?.sso?.enabled),
    isConsumerMode:
      Boolean(sources.isConsumerLaunch) ||
      isOn(publicSettings?.consumerMode) ||
      Boolean(sources.isExtension && sources.isSinglePortal),

    // account
    isBasicEncryptionEnabled: isBasic,
    isEmailAliasEnabled: isKnown && (!isVersion6 || (isFull && isSecure && has('identities'))),
    isEmailSignatureEnabled: isFull,
    isOutOfOfficeEnabled: isFull,
    isLocalizationEnabled: isSet('localization'),
    isTouchValidationEnabled: isSet('enableTouchValidation'),
    isTouchIdEnabled: Boolean(sources.hasFingerprintReader),
    isWebAppEnabled: isSet('enableWebApp'),
    isLegacyWebMailEnabled: isSet('enableLegacyWebMail'),
    /** The user may not use this application. Older portals have no switch for the legacy web mail, and still have it. */
    isSentToLegacyWebMail: userSettings?.enableWebApp === false && settings?.enableLegacyWebMail?.enabled !== false,

    // messages
    isSecureEmailEnabled: isSecure,
    isHideEmailEnabled: has('hideEmail'),
    isCreateMessageEnabled: Boolean(settings?.createMessage?.enabled),
    isDeleteMessageEnabled: has('deleteMessage'),
    isMessageRecallEnable: has('messageRecall'),
    isForwardMessageEnabled: has('forwardMessage'),
    isReplyMessageEnabled: has('replyMessage'),
    isReplyAllMessageEnabled: has('replyAllMessage'),
    isMessageExpiryEnabled: isSecure && has('messageExpiry'),
    defaultMessageExpiry: settings?.defaultMessageExpiry ?? 30,
    isConfidentialHidden,
    isConfidentialEnabled: has('confidential') && !isConfidentialHidden,
    isFyeoEnabled: has('fyeo'),
    isAllowDownloadOnFYEOEnabled: has('allowDownloadOnFYEO'),
    isAllowPrintAttachmentOnFYEOEnabled: has('allowPrintAttachmentOnFYEO'),
    isAllowPrintMessageOnFYEOEnabled: has('allowPrintMessageOnFYEO'),
    defaultSecureSettings: settings?.defaultSecureSettings ?? false,
    isLabelsEnabled: isSet('enableLabels'),
    /** Undefined until known; the Archive folder is shown in that case too. */
    hasArchive: preferences.hasArchive,

    // tracking and notifications
    isMessageTrackingEnabled: isSecure && has('messageTracking'),
    isAdvancedTrackingEnabled: isFull && (isTrackingByGroup ? !isGuest(userSettings) : isTrackingOn),
    isNotificationsEnabled: isSet('notificationServices'),
    isESignatureNotificationsEnabled: isSet('enableESignatureNotifications'),

    // files
    isSecureLargeFilesEnabled: hasUnlessOff('secureLargeFiles'),
    isAttachmentPreviewEnabled: isSecure && has('attachmentPreview'),
    isPreSendPreviewEnabled: isSet('enablePreSendPreview'),
    isDownloadAllAttachmentsEnabled: versionCompare(build, versionLabel.T7) >= 0,
    isHashValidationEnabled: isSet('enableHashValidation'),
    isMessageQrCodesEnabled,
    isAttachmentQrCodesEnabled,
    isESignatureQrCodesEnabled,
    isQrCodesEnabled: isMessageQrCodesEnabled || isAttachmentQrCodesEnabled || isESignatureQrCodesEnabled,
    isFilePickerEnabled: isOffered('filePicker'),
    isPDFFillable: isOffered('fillablePdf'),
    /** The mail add-in pane is too small to show files. */
    isFileViewInAppDisabled: isInOffice,
    isESignatureDesignInAppDisabled: isInOffice,
    ...sizeLimits(settings),

    // e-signatures
    isESignatureEnabled,
    isESignatureComposeEnabled: hasUnlessOff('eSignatureCompose'),
    /** Sending asks about a document to sign that seems to be forgotten. Without a switch for e-signatures, it does not. */
    isESignatureNudgeEnabled: isSecure && has('eSignatures'),
    isESignatureAutomaticRemindersEnabled:
      isSecure && isESignatureEnabled && isSet('enableESignatureAutomaticReminders'),
    isESignatureManualRemindersEnabled: isSet('enableESignatureManualReminders'),
    isESignatureDeadlineEnabled,
    defaultESignatureDeadline: (isESignatureDeadlineEnabled && settings?.defaultESignatureDeadline) || false,
    isESignatureInPlaceEnabled,
    isESignatureInPlaceQuickEnabled: isSet('enableESignatureInPlaceQuick'),
    isESignatureDesignEnabled: isESignatureInPlaceEnabled || isESignatureQrCodesEnabled,
    isESignatureDeclineEnabled: versionCompare(build, versionLabel.RC5plus) >= 0,
    isESignatureSigningOrderEnabled: isSet('enableSignInOrder'),
    forceESignatureReauthentication: isSet('forceESignatureReauthentication'),

    // modules
    isCampaignEnabled: has('campaigns') && !isGuest(userSettings) && hasRoomForCampaigns(sources),
    isCalendarEventEnabled: true,
    isGlowhallEnabled: true,
    isResourceDisabled: isBasic,
    isResourceEnabled: Object.values(connections).includes(true),
    ...connections,
  };
}

function sizeLimits(settings?: ServiceSettings) {
  const isLimited = Boolean(settings?.maxMessageFileSizeBytes);
  const max = settings?.maxMessageFileSizeBytes || 100 * GiB;
  const limit = isLimited ? settings?.maxMessageFileSizeLimitBytes : 100 * GiB;
  return {
    /** Files of this size or larger are sent through the Files module. */
    defaultMessageFileSizeBytes: isLimited ? 50 * MiB : 100 * GiB,
    maxMessageFileSizeBytes: max,
    maxMessageFileSizeBytesDisplay: sizeText(max),
    maxMessageFileSizeLimitBytes: limit,
    maxMessageFileSizeLimitBytesDisplay: limit ? sizeText(limit) : false,
  };
}

const sizeText = (bytes: number) => bytesToSize(bytes).replace(' ', '');

/** Guests can only reply to what they receive. Until the user's settings load, no action is permitted. */
function userPermissions({ settings, userSettings, clientVersion }: PermissionSources) {
  const isProfessional = Boolean(userSettings) && !isGuest(userSettings);
  return {
    clientVersion,
    isVersion6: clientVersion.Major >= 6,
    isMailRestrictionEnabled: (settings?.createMessage?.restrictions ?? 'None') !== 'None',
    isGuestUser: isGuest(userSettings),
    isEssential: false,
    isRecipientInputEnabled: isProfessional,
    isCcBccEnabled: isProfessional,
    isESignatureEnabled: isProfessional,
    isESignatureReminderEnabled: isProfessional,
    isAddRecipientsReplyEnabled: isProfessional,
    isAddRecipientsReplyAllEnabled: isProfessional,
    isAddRecipientsForwardEnabled: isProfessional,
    isReplyFreezeEnabled: isProfessional,
    isForwardFreezeEnabled: isProfessional,
    isConfidentialEnabled: isProfessional,
    isFYEOEnabled: isProfessional,
    isMessageExpiryEnabled: isProfessional,
    isTrackingChangable: isProfessional,
    isResourceConnectEnabled: false,
  };
}
