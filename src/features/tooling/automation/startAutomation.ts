import { App } from '#app/App';
import { vent } from '#base/bus';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { Automation } from './Automation';
import { showDevelopmentIcon } from './branding';
import { drawRuler } from './drawRuler';
import { loadLocalSettings, redirectTarget } from './localSettings';
import { startWaits } from './waits';

/** Starts the script that clicks through the first screens. Must finish before the application's first request. */
export async function startAutomation(): Promise<void> {
  const settings = await loadLocalSettings();
  const automation = new Automation(settings);
  Object.assign(window, { automation, drawRuler });

  App.disableTheme = true;
  // Startup sets this flag, and each sign-in the portal's own icon.
  vent.on('app:services:loaded', () => {
    App.isMobilePlatform = false;
  });
  vent.on('mainpage:rendered', showDevelopmentIcon);
  if (automation.flags.shouldSimulateO365Mode) document.body.classList.add('office-365-iframe');

  const { apiServer, WEB_VPS } = settings.account ?? {};
  if (apiServer) {
    MessagingAPI.vpsUrl = apiServer;
    MessagingAPI.ssoUrl = apiServer;
    Object.assign(window, { WEB_VPS });
  }

  startWaits(automation);
  const target = redirectTarget(location, settings.webAppUrl);
  if (target) App.redirectTo(target);
}
