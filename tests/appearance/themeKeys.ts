// Every key of a theme, with an element and a computed style in which it shows.
export interface Effect {
  key: string;
  value: unknown;
  /** May end in a pseudo-element. */
  selector: string;
  property: string;
  /** A part of the computed value. An element that is not in the document counts as "none". */
  expected: string;
  /** Other keys without which this one does nothing. */
  needs?: Record<string, unknown>;
}

type Needs = Effect['needs'];

const purple = 'rgb(120, 20, 140)';

const sets = (
  key: string,
  value: unknown,
  selector: string,
  property: string,
  expected: string,
  needs?: Needs,
): Effect => ({ key, value, selector, property, expected, needs });
const colours = (property: string) => (key: string, selector: string, needs?: Needs) =>
  sets(key, '#78148c', selector, property, purple, needs);
const [fills, writes, outlines] = [colours('background-color'), colours('color'), colours('box-shadow')];
const sizes = (key: string, selector: string, property: string, needs?: Needs) =>
  sets(key, '37px', selector, property, '37px', needs);
const hides = (key: string, selector: string, needs?: Needs) => sets(key, 'True', selector, 'display', 'none', needs);

const headers = { PanelHeaderBackgroundColor: '#eee' };
const iconBoxes = { ToolbarIconBackgroundColor: '#eee' };
const narrowBars = { WebAppMobileNavBackgroundColor: '#eee' };
const reply = '.msg-actionbar .icon-reply';
const moduleButton = (letter: string) => `.dashboard-module[rel="${letter}"]`;
const setting = (id: string) => `.SettingsListItemView[data-guid="${id}"]`;

export const signInKeys = [
  fills('DefaultBackgroundColor', 'body'),
  writes('DefaultForeColor', '.login-column footer a'),
  writes('DefaultHeadingsForeColor', '.login-column h1'),
  sizes('DefaultHeadingsFontSize', '.login-column h1', 'font-size'),
  sets('DefaultFontPath', '/fonts', '.login-column input', 'font-family', 'theme_font'),
  fills('PanelBackgroundColor', '.login-column'),
  writes('PanelForeColor', '.login-column label'),
  fills('PrimaryButtonBackgrondColor', '.btn-primary'),
  writes('PrimaryButtonForeColor', '.btn-primary'),
  writes('PortalLoginDetailColor', '.login-detail li::before'),
];

export const homeKeys = [
  hides('WebAppHideAppsPanel', '.Glowhall > footer'),
  fills('WebAppHeaderBackgroundColor', '.title-banner'),
  writes('WebAppHeaderForeColor', '.title-banner .portal-name', { DefaultHeadingsForeColor: 'navy' }),
  fills('WebAppLoadingScreenBackgroundColor', '.main-page-loader'),
  writes('WebAppLoadingForeColor', '.main-page-loader', { WebAppLoadingScreenBackgroundColor: '#eee' }),
  sets(
    'WebAppLoadingAnimation',
    '/wait.svg',
    '.main-page-loader .AjaxLoaderView::before',
    'background-image',
    '/wait.svg',
  ),
  fills('DashboardButtonBackgroundColor', '.main-dashboard', headers),
  writes('DashboardButtonForeColor', moduleButton('f'), headers),
  fills('DashboardActiveButtonBackgroundColor', moduleButton('m'), headers),
  writes('DashboardActiveButtonForeColor', moduleButton('m'), headers),
  hides('WebAppDisableGsuite', moduleButton('g')),
  hides('WebAppDisableCampaigns', moduleButton('c')),
  hides('WebAppDisableOutlook', moduleButton('o')),
  hides('DashBoardHideOffice365', moduleButton('o')),
  hides('DashBoardHideSecureMessages', moduleButton('m')),
  hides('DashBoardHideSecureFiles', moduleButton('f')),
  hides('DashBoardHideESignatures', moduleButton('d')),
  hides('DashBoardHideContacts', moduleButton('p')),
  hides('DashBoardHideSettigns', moduleButton('s')),
  hides('DashBoardHideApps', moduleButton('a')),
  hides('DashBoardHideCampaign', moduleButton('c')),
  sizes('WebAppComposeButtonPadding', '.new-newbutton > .btn', 'padding-top'),
  sets('WebAppComposeButtonUpperCase', 'yes', '.new-newbutton > .btn', 'text-transform', 'uppercase'),
  fills('WebAppMailCategoryBackgroundColor', '.mail-category'),
  writes('WebAppMailCategoryForeColor', '.mail-category > *', { DefaultHeadingsForeColor: 'navy' }),
  fills('WebAppMessageTileBackgroundColor', '.tile.mail'),
  outlines('WebAppMessageTileBorderBottomColor', '.tile.mail'),
  writes('WebAppMessageTileForeColor', '.tile.mail .date'),
  outlines('TrackleafFYEOColor', '[fyeotype="UniquePassword"]'),
  hides('MessageListHideTracking', '.tile .tracking-summary'),
];

export const folderKeys = [
  hides('WebAppHideArchiveFolder', '.folders li:has(.icon-archive)'),
  fills('WebAppDashboardBackgroundColor', '.folders'),
  fills('WebAppDashboardSelectedFolderBackgroundColor', '.folders [aria-current]'),
  writes('WebAppDashboardSelectedFolderForeColor', '.folders [aria-current]'),
];

export const tileMenuKeys = [
  sets('WebAppOverrideButtonTheme', true, '.tile-slide-in-menu .item', 'font-weight', '600'),
];

export const menuKeys = [
  writes('WebAppDashboardForeColor', '.profile-toggle', { WebAppDashboardBackgroundColor: '#eee' }),
  hides('WebAppHideAccountSettings', '.account-settings-container'),
  hides('WebAppHideForgetMe', '#forgetMeButton'),
  fills('DefaultHighlightBackgroundColor', '.font-btn-label.checked'),
  fills('ButtonBackgroundColor', '.SlideInDashboardView .btn-normal'),
  writes('ButtonForeColor', '.SlideInDashboardView .btn-normal'),
  sizes('ButtonRadius', '.SlideInDashboardView .btn-normal', 'border-radius'),
  sets('ButtonShadowEnabled', 'true', '.SlideInDashboardView .btn-normal', 'box-shadow', '1px 3px'),
];

export const messageKeys = [
  fills('DefaultHighlightBackgroundColor', '.tile.active'),
  writes('DefaultHighlightForeColor', '.tile.active .subject'),
  fills('WebAppMessageHeaderBackgroundColor', '.msg-header'),
  fills('ToolbarBackgroundColor', '.msg-actionbar[role]'),
  writes('ToolbarButtonTextColor', `${reply} span`),
  fills('ToolbarIconForeColor', `${reply}::before`),
  fills('ToolbarIconBackgroundColor', `${reply}::after`),
  sizes('ToolbarIconRadius', `${reply}::after`, 'border-radius', iconBoxes),
  sizes('ToolbarIconWidth', `${reply}::after`, 'width', iconBoxes),
  sizes('ToolbarIconHeight', `${reply}::after`, 'height', iconBoxes),
  sizes('WebAppMessageToolbarIconFontSize', `${reply}::before`, 'mask-size'),
  sizes('WebAppMessageToolbarIconLineHeight', reply, 'height'),
  fills('PanelBackgroundColor', '.message-details-panel'),
  fills('PanelHeaderBackgroundColor', '.message-details-panel .panel-header'),
  writes('PanelHeaderForeColor', '.message-details-panel .panel-title', headers),
  outlines('PanelBorderColor', '.message-details-panel .panel-header', headers),
  sets('PanelCollapserShape', 'square', '.panel-header > button::after', 'background-image', 'linear-gradient'),
  fills('TrackleafPortalBackgroundColor', '.DOZ-md-header'),
  fills('TrackleafHeadingBackgroundColor', '.DOZ-md-header h2'),
  writes('TrackleafHeadingForeColor', '.DOZ-md-header h2'),
  fills('TrackleafTrackingBackgroundColor', '.tl-statusbox:not(.active)'),
  outlines('TrackleafTrackingBorderColor', '.tl-statusbox'),
  fills('TrackleafTrackingActiveBackgroundColor', '.tl-statusbox.active'),
  fills('TrackleafTrackingFrozenActiveBackgroundColor', '.tl-statusbox.disable'),
  sets('TrackleafTrackingShape', 'circle', '.tl-statusbox', 'border-radius', '25px'),
  fills('TrackleafTrackingColor', '.tile .tracking-bar'),
  fills('TrackleafFrozenColor', '.module-message-forwardfreeze .onoffswitch'),
  writes('TrackleafFrozenColor', '.module-message-forwardfreeze label'),
  hides('TrackleafHideMessageDetails', '.message-details-panel'),
  hides('TrackleafHideSecurityPolicy', '.policy-options-panel'),
  hides('TrackleafHideMessageMettracking', '.message-tracking-panel'),
  hides('TrackleafHideMessageMettracking', '.DOZ-md-header .refresh-btn', {
    TrackleafHideMessageDetails: true,
    TrackleafHideSecurityPolicy: true,
  }),
];

export const laptopKeys = [
  fills('WebAppMobileNavBackgroundColor', '.msg-actionbar[role]'),
  writes('WebAppMobileNavForeColor', `${reply} span`, narrowBars),
];

export const phoneKeys = [
  fills('WebAppMobileNavBackgroundColor', '.msg-actionbar.show-phone'),
  fills('WebAppMobileToolbarButtonForeColor', `${reply}::before`),
];

export const previewKeys = [fills('PanelHeaderBackgroundColor', '.preview-toolbar')];

export const composeKeys = [
  fills('WebAppComposeButtonBackgroundColor', '.hide-phone > .send-btn', { PrimaryButtonBackgrondColor: 'navy' }),
  writes('WebAppComposeButtonForeColor', '.hide-phone > .send-btn span'),
  sets('TrackleafSwitchStyle', 'default', '.composeslip .onoffswitch', 'border-radius', '2px'),
  sets('TrackleafSwitchIs3D', 'yes', '.composeslip .onoffswitch', 'box-shadow', 'inset'),
  hides('TrackleafHideEsigReminders', '.module-message-reminders'),
];

export const fileKeys = [hides('SecureFileListHideTracking', '.tile .tracking-summary')];

export const documentKeys = [
  hides('EsignatureListHideTracking', '.tile .tracking-summary', { SecureFileListHideTracking: true }),
];

export const settingsKeys = [
  hides('SettingsHideUserProfile', setting('profile')),
  hides('SettingsHideChangePassword', setting('password')),
  hides('SettingsHideNotifications', setting('notifications')),
  hides('SettingsHideAutomaticReplies', setting('replies')),
  hides('SettingsHideEmailSignature', setting('signature')),
  hides('WebAppHideHelpPanel', setting('help')),
];

export const tooltipKeys = [fills('TooltipBackgroundColor', '.tooltip'), writes('TooltipForeColor', '.tooltip p')];
