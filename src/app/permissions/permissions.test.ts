/*
 * Checks the flags that `permissions` derives, with one table for the portal and one for the user.
 * A row names the situation, gives the sources that differ from the baseline `usual`, and lists
 * the flags it expects. The sources are merged by a shallow spread, so a row with its own
 * `settings` replaces the whole baseline settings, and a switch it leaves out counts as missing,
 * not as on. Rows that change a single setting therefore spread `settings` themselves. The
 * derivation keeps no state, so rows can be added or reordered freely.
 */
import { expect, it } from 'vitest';
import type { ServiceSettings } from '../portal/portalSettings';
import { type PermissionSources, permissions } from './permissions';

/**
 * A real boolean, because most flags require `enabled === true`. A truthy string would satisfy
 * only those that are converted with `Boolean` or `Number`, such as single sign-on.
 */
const on = { enabled: true };
/**
 * Not the same as leaving a switch out. For secure large files, e-signatures and advanced
 * tracking, a missing switch can mean enabled, while this one turns the feature off.
 */
const off = { enabled: false };
const professional = { userGroup: { type: 'Professional' } };
/**
 * In capitals to cover the case-insensitive comparison: the group type is lowercased before it is
 * compared with `guest`.
 */
const guest = { userGroup: { type: 'GUEST' } };

/** Baseline: a portal with every tested feature enabled, and a professional user on a desktop. */
const settings: ServiceSettings = {
  secureEmail: on,
  identities: on,
  advancedTracking: on,
  messageTracking: on,
  confidential: on,
  campaigns: on,
  enableESignatureDeadline: on,
  defaultESignatureDeadline: 7,
  maxMessageFileSizeBytes: 5 * 1024 ** 3,
  maxMessageFileSizeLimitBytes: 1536,
};
/**
 * Major version 7 makes `isVersion6` true, so the e-mail alias depends on secure e-mail,
 * identities and full encryption. The build is late enough for the portal's switch, not the user
 * group, to decide advanced tracking. No features are offered and no Microsoft account is
 * connected, so every connection is off until a row adds one.
 */
const usual: PermissionSources = {
  settings,
  userSettings: professional,
  preferences: {},
  clientVersion: { Major: 7, Minor: 20, Build: 1 },
  build: '7.0.15.1',
  mode: 'regular',
};
/**
 * Both parts are needed for the Microsoft connection: the connected flag and the sign-in type. A
 * row that spreads this and then sets `preferences` replaces the sign-in type, which is how the
 * Google row loses the connection.
 */
const connected = { isMicrosoftConnected: true, preferences: { ssoType: 'microsoft' } };
/**
 * Takes message tracking first, then advanced tracking. Pass both: an omitted one becomes an
 * expected `undefined`, which a boolean flag never matches. The two differ under basic encryption,
 * for instance, where message tracking stays on and advanced tracking goes off, hence
 * `tracking(true, false)`.
 */
const tracking = (...features: boolean[]) => ({
  isMessageTrackingEnabled: features[0],
  isAdvancedTrackingEnabled: features[1],
});

const cases: Array<[string, Partial<PermissionSources>, object]> = [
  [
    'the usual portal',
    {},
    { isCampaignEnabled: true, isEmailAliasEnabled: true, isConfidentialEnabled: true, ...tracking(true, true) },
  ],
  [
    'a portal without a switch for newer features',
    { settings: { secureEmail: off } },
    { isSecureLargeFilesEnabled: true, isESignatureEnabled: true, isESignatureComposeEnabled: true },
  ],
  [
    'newer features on a portal without secure e-mail',
    { settings: { secureLargeFiles: on, eSignatures: on, eSignatureCompose: on, identities: on } },
    {
      isSecureLargeFilesEnabled: false,
      isESignatureEnabled: false,
      isESignatureComposeEnabled: false,
      isEmailAliasEnabled: false,
    },
  ],
  [
    'basic encryption',
    { settings: { ...settings, basicEncryption: on } },
    { isResourceDisabled: true, isEmailSignatureEnabled: false, isEmailAliasEnabled: false, ...tracking(true, false) },
  ],
  [
    'QR codes by the exact word',
    { settings: { messageQrCodes: 'enabled', attachmentQrCodes: 'Enabled' } },
    { isMessageQrCodesEnabled: false, isQrCodesEnabled: true },
  ],
  [
    'single sign-on, given as a string',
    { publicSettings: { sso: { enabled: '1' } } },
    { isConfidentialHidden: true, isConfidentialEnabled: false },
  ],
  [
    'outside sign-in of this portal',
    { preferences: { 'consumer-auth': true, 'consumer-code': 'acme', penCode: 'acme' } },
    { isConfidentialEnabled: false },
  ],
  [
    'outside sign-in of another portal',
    { preferences: { 'consumer-auth': true, 'consumer-code': 'acme', penCode: 'other' } },
    { isConfidentialEnabled: true },
  ],
  [
    'limited sizes',
    {},
    {
      defaultMessageFileSizeBytes: 52428800,
      maxMessageFileSizeBytesDisplay: '5GB',
      maxMessageFileSizeLimitBytesDisplay: '2KB',
    },
  ],
  [
    'sizes without a limit',
    { settings: {} },
    {
      defaultMessageFileSizeBytes: 107374182400,
      maxMessageFileSizeLimitBytes: 107374182400,
      maxMessageFileSizeBytesDisplay: '100GB',
    },
  ],
  ['days', {}, { defaultMessageExpiry: 30, defaultESignatureDeadline: 7 }],
  [
    'a deadline while deadlines are off',
    { settings: { ...settings, enableESignatureDeadline: off } },
    { defaultESignatureDeadline: false },
  ],
  [
    'offered features, where the portal’s switch decides',
    {
      offeredFeatures: ['box', 'dropbox', 'filePicker'],
      settings: { enableBoxConnectivity: on, enableGSuiteConnectivity: on },
    },
    {
      isBoxConnectivityEnabled: true,
      isDropboxConnectivityEnabled: false,
      isGoogleConnectivityEnabled: false,
      isFilePickerEnabled: true,
      isPDFFillable: false,
    },
  ],
  ['a connected Microsoft account', connected, { isO365ConnectivityEnabled: true, isResourceEnabled: true }],
  [
    'a connected account of another provider',
    { ...connected, preferences: { ssoType: 'google' } },
    { isO365ConnectivityEnabled: false, isGoogleConnectivityEnabled: false, isResourceEnabled: false },
  ],
  [
    'a guest',
    { ...connected, userSettings: guest },
    { isO365ConnectivityEnabled: false, isResourceEnabled: false, isCampaignEnabled: false, ...tracking(true, true) },
  ],
  [
    "a mail program's pane",
    { ...connected, mode: 'o365' },
    { isResourceEnabled: false, isCampaignEnabled: false, isFileViewInAppDisabled: true },
  ],
  [
    'the extension in Edge',
    { ...connected, mode: 'chrome', isEdge: true },
    { isResourceEnabled: false, isCampaignEnabled: false },
  ],
  ['a small window', { isMobileSize: true }, { isCampaignEnabled: false }],
  [
    'an older client',
    { clientVersion: { Major: 5, Minor: 0, Build: 0 }, settings: {} },
    { isVersion6: false, isEmailAliasEnabled: true },
  ],
  ['an extension for one portal', { isExtension: true, isSinglePortal: true }, { isConsumerMode: true }],
  [
    'tracking without a switch, before the user is known',
    { settings: { secureEmail: on }, userSettings: undefined },
    tracking(false, false),
  ],
  ['tracking without a switch', { settings: { secureEmail: on } }, tracking(false, true)],
  [
    'tracking on an older server',
    { build: '6.80.1.1', settings: { advancedTracking: off } },
    { ...tracking(false, true), isESignatureDeclineEnabled: true, isDownloadAllAttachmentsEnabled: false },
  ],
  ['tracking of a guest on an older server', { build: '6.80.1.1', userSettings: guest }, tracking(true, false)],
  ['tracking on the next server', { build: '6.81.1.1', settings: { advancedTracking: off } }, tracking(false, false)],
  [
    'a server with an unknown build',
    { build: undefined, settings: { advancedTracking: off } },
    { ...tracking(false, false), isDownloadAllAttachmentsEnabled: true },
  ],
  [
    'nothing but the public settings',
    { settings: undefined, userSettings: undefined, publicSettings: { rememberMe: on, keepMeLoggedIn: off } },
    {
      isRememberMeEnabled: true,
      isKeepMeLoggedInEnabled: false,
      isSecureLargeFilesEnabled: false,
      isEmailAliasEnabled: false,
      isEmailSignatureEnabled: false,
    },
  ],
];

it.each(cases)('derives the flags of the portal for %s', (_, sources, flags) => {
  // The row is spread last, so an explicit `undefined` also wins over the baseline; that is how
  // the rows express settings that are not loaded yet. `toMatchObject` compares just the flags a
  // row lists, so a change to any other flag goes unnoticed here.
  expect(permissions({ ...usual, ...sources }).portal).toMatchObject(flags);
});

// Any group but guest gets the professional's rights, as the Admin row shows. Before the user is
// loaded, both the guest flag and the rights are false, so "not a guest" must not be read as "may
// write". The baseline has no `createMessage`, which counts as the restriction `None`.
it.each([
  ['a professional', {}, { isGuestUser: false, isCcBccEnabled: true, isMailRestrictionEnabled: false }],
  ['any other group', { userSettings: { userGroup: { type: 'Admin' } } }, { isGuestUser: false, isCcBccEnabled: true }],
  ['a guest', { userSettings: guest }, { isGuestUser: true, isCcBccEnabled: false }],
  ['nobody yet', { userSettings: undefined }, { isGuestUser: false, isCcBccEnabled: false }],
  [
    'mail to one address only',
    { settings: { createMessage: { restrictions: 'EmailAddressOnly' } } },
    { isMailRestrictionEnabled: true },
  ],
  ['mail to everybody', { settings: { createMessage: { restrictions: 'None' } } }, { isMailRestrictionEnabled: false }],
] satisfies Array<[string, Partial<PermissionSources>, object]>)(
  'derives the flags of the user for %s',
  (_, sources, flags) => {
    expect(permissions({ ...usual, ...sources }).user).toMatchObject(flags);
  },
);
