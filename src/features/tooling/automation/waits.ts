import { vent } from '#base/bus';
import { bareGuid, isSameGuid } from '#base/guid';
import { FileUtils } from '#model/files/FileUtils';
import type { PortalRecord } from '#service/portal/PortalRecord';
import type { Automation, Wait } from './Automation';
import { showCustomer, showDevelopmentIcon, showPartner } from './branding';
import { fillIn, press } from './elements';

declare module '#base/bus' {
  interface AppEvents {
    /** For a developer's own subscriber. The application has none. */
    'print:message': [];
  }
}

interface ConditionalWait extends Wait {
  /** The wait is left out when this is false. */
  when?: boolean;
}

const forwardButton = '.msg-actionbar .actionbtn.icon-forward:enabled';
const menuButton = '#toggleUserProfileButton';
const portalHeader = '#portalBannerContainer';
const messageLink = '#moduleListRegion .MessageListItemView .content-container';
const signInForm = '#loginpage-penlogin form';

const pressIt: Wait['callback'] = ([element]) => element.click();

/** Starts the waits that the flags ask for. Waits that are due at the same time run in the order of the table. */
export function startWaits(automation: Automation): void {
  const { flags, settings } = automation;
  const { account } = settings;

  // The buttons of the portal list show only names. The lookup's response has their guids.
  let portals: PortalRecord[] = [];
  vent.on('api:public:get:sso:user:service:complete', (answer) => {
    portals = answer.responseStatus ? [] : (answer.results ?? []);
  });

  const waits: ConditionalWait[] = [
    { when: flags.shouldForwardMail, selector: forwardButton, interval: 2000, callback: pressIt },
    {
      when: flags.shouldPrintMessage,
      selector: forwardButton,
      interval: 2000,
      callback: () => vent.pub('print:message'),
    },
    { when: flags.shouldSelectDashboard, selector: menuButton, interval: 1000, callback: pressIt },
    {
      when: flags.shouldSimulateActityUI,
      selector: '.main-page',
      interval: 4000,
      callback: () => previewAttachment(settings.attachmentGuid),
    },
    {
      when: flags.shouldLoadPartnerLogos,
      selector: portalHeader,
      interval: 1000,
      callback: ([header]) => showPartner(header, settings.partner),
    },
    {
      title: 'The loaded list, with or without rows',
      selector: '#moduleListRegion .tile, #moduleListEmptyListContainer .in-place',
      interval: 2000,
      callback: () => openFirstScreen(automation),
    },
    {
      when: flags.shouldSelectOutlookInstall,
      selector: '.app-windows-outlook .btn',
      interval: 2000,
      callback: pressIt,
    },
    { when: flags.shouldLoadSettingsPage, selector: menuButton, interval: 2000, callback: openProfile },
    { when: flags.shouldLoadSettingsPage, selector: '.account-settings-container', interval: 2000, callback: pressIt },
    {
      when: flags.shouldLoadCustomerImages,
      selector: portalHeader,
      interval: 5000,
      callback: ([header]) => showCustomer(header, settings.customer),
    },
    {
      title: 'Show all attachments',
      selector: '#contentRegion:has(.msg-actionbar) .attachment-list-buttons [aria-expanded="false"]',
      interval: 2000,
      callback: pressIt,
    },
    {
      when: flags.shouldSimulateNotification,
      selector: messageLink,
      interval: 1000,
      callback: () => automation.cycleNotifications(),
    },
    {
      when: flags.shouldSelectPortal,
      selector: `${signInForm} > .btn-normal`,
      interval: 2000,
      callback(buttons) {
        buttons[portals.findIndex(({ serviceGuid }) => isSameGuid(serviceGuid, account?.penGuid))]?.click();
      },
    },
    {
      title: 'SSO Login',
      selector: '#penLogin_user',
      interval: 2000,
      callback([field]) {
        if (!account || !flags.shouldFillCredentials) return;
        fillIn(field, account.email);
        if (flags.shouldSSOLogin) press(`${signInForm} .btn-check`);
      },
    },
    {
      title: 'Portal Login',
      selector: '#penLogin_password',
      interval: 2000,
      callback([field]) {
        showDevelopmentIcon();
        if (!account || !flags.shouldFillCredentials) return;
        fillIn(field, account.password);
        if (flags.shouldPortalLogin) press(`${signInForm} .btn-submit`);
      },
    },
    {
      selector: '.registration-steps > li',
      interval: 2000,
      callback([register, confirm]) {
        makeClickable(register, () => vent.pub('begin:registration'));
        makeClickable(confirm!, () => vent.pub('begin:registration:confirmation', undefined, account?.email ?? ''));
      },
    },
  ];
  for (const { when = true, ...wait } of waits) if (when) automation.waitFor(wait);
}

function openFirstScreen(automation: Automation): void {
  const { flags, settings } = automation;
  const guid = settings.account?.mailGuidToSelect;
  if (flags.shouldSelectApps) press('.dashboard-module[href^="#a/"]');
  else if (flags.shouldSelectFirstMail && guid) press(`${messageLink}[href*="${CSS.escape(bareGuid(guid))}"]`);
  if (flags.shouldSimulateO365Mode) document.body.classList.add('message-selected');
  if (!flags.shouldComposeNewMesage) return;
  // Started only now, or the message could replace compose. On a phone the message hides the rows.
  const selector = `.main-page:has(${messageLink})`;
  automation.waitFor({ selector, interval: 1000, callback: () => automation.composeNewMesage() });
}

function openProfile(): void {
  press(`${menuButton}[aria-expanded="false"]`);
  press('.UserProfileView .profile-toggle');
}

function previewAttachment(guid: string | undefined): void {
  if (!guid) return;
  const fileUtils = new FileUtils({ fileName: '1-pdf.pdf' });
  const request = { guid, shouldPopup: true, requireEsignature: false, fileUtils };
  vent.pub('view:attachment', request);
}

function makeClickable(step: HTMLElement, onClick: () => void): void {
  Object.assign(step.style, { cursor: 'pointer', borderBottom: '1px dotted black' });
  step.addEventListener('click', onClick);
}
