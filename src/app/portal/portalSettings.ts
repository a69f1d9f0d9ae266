/** A feature that the portal turns on or off. */
export interface Switch {
  enabled?: boolean;
}

/** URLs of the portal's images. */
export interface Branding {
  imageLink64x?: string;
  imageLink48x?: string;
  imageLink24x?: string;
  imageLinkBanner?: string;
  imageLinkFavIcon?: string;
  poweredBy?: Switch & { imageLink?: string; websiteUrl?: string };
}

export interface Terms extends Switch {
  termsLink?: string;
}

/** A portal's colours, sizes and hide flags, by key. The values are unchecked. */
export type ThemeRecord = Readonly<Record<string, unknown>>;

/** The features that a portal turns on or off for its sign-in page. */
export type PublicSwitch =
  'keepMeLoggedIn' | 'rememberMe' | 'consumerMode' | 'sso' | 'localization' | 'enableLegacyWebMail';

/** Portal settings available before sign-in. The service may omit any field. */
export interface PublicSettings {
  theme?: ThemeRecord;
  serviceName?: string;
  bannerLink?: string;
  branding?: Branding;
  /** Older portals give the banner here and not in `branding`. */
  imageLinkBanner?: string;
  legacyWebLink?: string;
  mobileLink?: string;
  webmailLink?: string;
  keepMeLoggedIn?: Switch;
  rememberMe?: Switch;
  /** The portal allows self-registration. */
  consumerMode?: Switch;
  /** Some portals send 1 or "1" instead of true. */
  sso?: { enabled?: boolean | number | string; proxyUrl?: string };
  localization?: Switch;
  enableLegacyWebMail?: Switch;
  /** The access code that protects a message for its recipients. */
  cra?: { craCaption?: string; recipientHelpLink?: string };
  passwordManagement?: PasswordManagement;
  terms?: Terms;
  fullRegistrationMessage?: unknown;
  /** When the client stored the record, in milliseconds. */
  timestamp?: number;
}

export interface PasswordManagement extends Switch {
  minimumSymbols?: number;
  minimumNumericCharacters?: number;
  minimumCapitalCharacters?: number;
  minimumPasswordLength?: number;
  maximumPasswordLength?: number;
}

/** The features that a portal turns on or off for its signed-in users. */
export type ServiceSwitch =
  | 'basicEncryption'
  | 'identities'
  | 'advancedTracking'
  | 'hideEmail'
  | 'secureEmail'
  | 'messageRecall'
  | 'forwardMessage'
  | 'replyMessage'
  | 'replyAllMessage'
  | 'deleteMessage'
  | 'attachmentPreview'
  | 'secureLargeFiles'
  | 'eSignatures'
  | 'eSignatureCompose'
  | 'messageTracking'
  | 'messageExpiry'
  | 'confidential'
  | 'fyeo'
  | 'allowDownloadOnFYEO'
  | 'allowPrintAttachmentOnFYEO'
  | 'allowPrintMessageOnFYEO'
  | 'campaigns'
  | 'enableESignatureAutomaticReminders'
  | 'enableESignatureManualReminders'
  | 'enableESignatureDeadline'
  | 'enableESignatureInPlace'
  | 'enableESignatureInPlaceQuick'
  | 'enableESignatureNotifications'
  | 'forceESignatureReauthentication'
  | 'enableSignInOrder'
  | 'enableHashValidation'
  | 'enableLegacyWebMail'
  | 'notificationServices'
  | 'enableLabels'
  | 'enableGlowhall'
  | 'enablePreSendPreview'
  | 'enableTouchValidation'
  | 'enableWebApp'
  | 'localization'
  | 'enableO365Connectivity'
  | 'enableGSuiteConnectivity'
  | 'enableBoxConnectivity'
  | 'enableDropboxConnectivity'
  | 'enableQuickbooksConnectivity'
  | 'enableSalesforceConnectivity'
  | 'enableMicrosoftDynamicsConnectivity'
  | 'enableAdobeSignConnectivity'
  | 'enableSharepointConnectivity'
  | 'enableDocuSignConnectivity'
  | 'keepMeLoggedIn'
  | 'rememberMe';

/** Portal settings for signed-in users: switches, defaults and limits. The service may omit any field. */
export interface ServiceSettings extends Partial<Record<ServiceSwitch, Switch>> {
  theme?: ThemeRecord;
  /** Each kind of QR code is shown when its value is "Enabled". */
  messageQrCodes?: string;
  attachmentQrCodes?: string;
  eSignatureQrCodes?: string;
  /** Days. */
  defaultMessageExpiry?: number;
  /** Days. */
  defaultESignatureDeadline?: number;
  maxMessageFileSizeBytes?: number;
  maxMessageFileSizeLimitBytes?: number;
  /** Multiplier of the notification heartbeat. */
  notificationSessionTimeout?: number;
  /** Days. */
  reminderAfterNDaysESignatureReceived?: number;
  reminderEveryNDaysESignatureReceived?: number;
  reminderMaxNDaysESignatureReceived?: number;
  /** Product edition: 0, 1 or 2. */
  productType?: number;
  /** Allowed recipients of new messages: anyone ("None"), professional users, or one address. */
  createMessage?: Switch & {
    restrictions?: 'ProfessionalUsersOnly' | 'EmailAddressOnly' | 'None';
    allowedEmailAddress?: string;
    files?: Switch;
  };
  cra?: { craCaption?: string; senderHelpLink?: string };
  /** File extensions that may not be attached. */
  restrictedExtensions?: Switch & { extensions?: string[] };
  /** File extensions, in lower case, that can be sent for signature. */
  attachmentTypes?: string[];
  /** The apps of the portal, by app key ("outlookToolbar", "android", "iOS"). */
  universalAccess?: Record<string, (Switch & { downloadLink?: string; appId?: string }) | undefined>;
  /** The entries of the help menu, by item ("aboutItem", "help"). */
  menu?: Record<string, (Switch & { link?: string; label?: string }) | undefined>;
  terms?: Terms;
  administratorEmailAddress?: string;
  webmailLink?: string;
  /** The events that a user may choose for push notifications. */
  allowedPushNotificationEvents?: string[];
  defaultSecureSettings?: unknown;
  serviceName?: string;
  branding?: Branding;
  /** When the client stored the record, in milliseconds. */
  timestamp?: number;
}

/** The signed-in user's own settings. */
export interface UserSettings {
  emailAddress?: string;
  firstName?: string;
  lastName?: string;
  /** Language code: "de", "en", "es", "fr". */
  language?: string;
  /** `type` is "Guest" or "Professional", in any letter case; `name` is the level shown beside the user. */
  userGroup?: { name?: string; type?: string };
  signatureHtml?: string;
  includeSignatureOnReplyForward?: boolean;
  autoRetrieveMessage?: Switch;
  outOfOffice?: Switch & { message?: string };
  /** The notifications that the user chose, by channel: "MessageSent", "AttachmentEsigned" and so on. */
  pushNotificationEvents?: string[];
  inAppNotificationEvents?: string[];
  emailNotificationEvents?: string[];
  allowedTrackingEvents?: string[];
  /** False redirects the user to the legacy web mail after sign-in. */
  enableWebApp?: boolean;
  /** When the client stored the record, in milliseconds. */
  timestamp?: number;
}
