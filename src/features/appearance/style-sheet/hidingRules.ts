/*
 * Turns a theme's hiding flags into two results: `hidingRules` makes style rules, which
 * `buildTheme` puts after the look rules, and `hiddenModules` lists module letters, which the
 * controller keeps and announces. Both read the flags through `isTrue`, so a missing flag hides
 * nothing.
 */
import type { Rule } from './Rule';
import type { ThemeValues } from './ThemeValues';

const settingsEntry = (guid: string) => `.SettingsListItemView[data-guid="${guid}"]`;

/** What each flag hides. Only the display changes: the routes still work. */
const elementsByFlag = {
  WebAppHideArchiveFolder: '.folders > [folder="archive"]',
  WebAppHideAppsPanel: ['.Glowhall > footer', '.universal-access-panel'],
  WebAppHideAccountSettings: '.account-settings-container',
  WebAppHideForgetMe: '.forget-me-container',
  WebAppHideHelpPanel: settingsEntry('help'),
  TrackleafHideMessageDetails: '.message-details-panel',
  TrackleafHideSecurityPolicy: '.policy-options-panel',
  TrackleafHideMessageMettracking: '.message-tracking-panel',
  TrackleafHideEsigReminders: '.module-message-reminders',
  SettingsHideUserProfile: settingsEntry('profile'),
  SettingsHideChangePassword: settingsEntry('password'),
  SettingsHideNotifications: settingsEntry('notifications'),
  SettingsHideAutomaticReplies: settingsEntry('replies'),
  SettingsHideEmailSignature: settingsEntry('signature'),
  MessageListHideTracking: '.MessageListItemView .tracking-region',
  SecureFileListHideTracking: ['.FileListItemView .tracking-region', '.file-overview-panel', '.file-details-panel'],
  EsignatureListHideTracking: '.EsignatureListItemView .tracking-region',
};

/** With all three panels hidden, the sheet has nothing to refresh. */
const sheetFlags = ['TrackleafHideMessageDetails', 'TrackleafHideSecurityPolicy', 'TrackleafHideMessageMettracking'];

/**
 * Two flags can share a letter, and each adds its own: with `WebAppDisableOutlook` and
 * `DashBoardHideOffice365` both on, the result holds "o" twice. The order is that of this table,
 * not of the record.
 */
const moduleByFlag = {
  WebAppDisableGsuite: 'g',
  WebAppDisableCampaigns: 'c',
  WebAppDisableOutlook: 'o',
  DashBoardHideOffice365: 'o',
  DashBoardHideSecureMessages: 'm',
  DashBoardHideSecureFiles: 'f',
  DashBoardHideESignatures: 'd',
  DashBoardHideContacts: 'p',
  DashBoardHideSettigns: 's',
  DashBoardHideApps: 'a',
  DashBoardHideCampaign: 'c',
};

/**
 * Returns a rule for every flag, and leaves it to `when` to drop those that are off.
 */
export function hidingRules(theme: ThemeValues): Rule[] {
  // The selectors carry no specificity, so `!important` is what lets the rule beat ordinary
  // declarations, inline ones included.
  const style = { display: 'none !important' };
  return [
    ...Object.entries(elementsByFlag).map(([flag, on]) => ({ when: theme.isTrue(flag), on, style })),
    { when: sheetFlags.every((flag) => theme.isTrue(flag)), on: '.DOZ-md-header .refresh-btn', style },
  ];
}

/** Module buttons are not hidden by a rule: the bar leaves them out, because it counts how many fit. */
export const hiddenModules = (theme: ThemeValues): string[] =>
  Object.entries(moduleByFlag)
    .filter(([flag]) => theme.isTrue(flag))
    .map(([, letter]) => letter);
