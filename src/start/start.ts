import { App, provide } from '#app/App';
import { discoverClientInfo, setOSName } from '#app/platform/clientInfo';
import { whenDeviceReady } from '#app/platform/deviceBridge';
import '#app/platform/getCookie';
import '#app/log';
import { QueryString } from '#app/launch/QueryString';
import { SingleModeManager } from '#app/launch/SingleModeManager';
import { startPermissions } from '#app/permissions/permissionManagers';
import { PlatformInfo } from '#app/platform/PlatformInfo';
import { Portal } from '#app/platform/Portal';
import { loadPreferences } from '#app/preferences/preferences';
import { Version } from '#app/settings';
import '#app/startFeatures';
import { checkBrowser } from '#app/platform/UADetect';
import { isEdge } from '#app/platform/userAgent';
import { addSlices, store } from '#app/store';
import { vent } from '#base/bus';
import { Locale, localeSlice } from '#locale/Locale';
import '#locale/languages';
import { startNotices } from '#features/notices/index';
import { startShell } from '#features/shell/index';
import { startSignIn } from '#features/sign-in/index';
import { ServiceAPI } from '#service/portal/ServiceAPI';
import { ServiceService } from '#service/portal/ServiceService';
import { UserSession } from '#service/session/UserSession';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { tickOnClick } from '#view/forms/Checkbox';
import { handOverToken } from './handOverToken';
import { portalCheck } from './portalCheck';
import { startSplash } from './splash';

declare module '#app/App' {
  interface Application {
    /** Ends everything that the start has begun. */
    destroy(): void;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** The portal, the launch parameters, the texts and the service are there. Told again, the sign-in decides anew. */
    'app:services:loaded': [];
    /** Everybody is at work: whoever waits for the start may speak. */
    'app:init:controller': [];
    'document:keydown': [event: KeyboardEvent];
  }
}

const stops: Array<() => void> = [];

/**
 * Brings the program up to the sign-in. Whatever a later step needs is awaited here, so that the order in which the
 * network answers does not matter.
 */
export async function start(): Promise<void> {
  // pages in frames call the program of the page around them
  Object.assign(window, { App, Application: App });
  if (handOverToken()) return;
  startSplash();

  // the place: stored values, the page around, the address
  await loadPreferences();
  Portal.init();
  if (!checkBrowser()) return;
  QueryString.init();

  // the service, as far as the first page asks it by the bus
  App.isBetweenSessions = true;
  for (const one of [ServiceAPI, ServiceService]) {
    one.bind();
    stops.push(one.unbind);
  }
  const session = new UserSession();
  stops.push(() => session.destroy());

  // the network
  addSlices({ locale: localeSlice });
  await Promise.all([
    new Promise<void>((loaded) => App.languageChoice(loaded)),
    new Promise<void>(whenDeviceReady),
    portalCheck(),
  ]);
  if (App.redirecting) return;
  if (!Locale) throw new Error('There are no texts.');

  // the client, and what portal and user allow there
  store.dispatch({ type: 'SET_VERSION', version: Version });
  discoverClientInfo();
  setOSName();
  App.platformInfo = new PlatformInfo();
  startPermissions({
    surroundings,
    isFingerprintAvailable: (available, notAvailable) => App.Device?.isFingerprintAvailable(available, notAvailable),
  });
  const singleMode = new SingleModeManager();
  stops.push(
    () => App.platformInfo.destroy(),
    () => App.portalPermissionsManager.destroy(),
    () => vent.destroy(singleMode),
    tickOnClick(),
    listenToPage(),
  );

  // what visitors meet; the sign-in asks for the rooms behind it
  stops.push(startNotices(), startShell());
  App.isBetweenSessions = false;
  vent.pub('app:services:loaded');
  stops.push(startSignIn());
  vent.pub('app:init:controller');
}

let areFeaturesStarted = false;

/** The main page is loaded with them, so that it stands as soon as it is asked for. */
async function startFeatures(): Promise<void> {
  const [rooms] = await Promise.all([import('./features'), import('#features/shell/main-page/openMainPage')]);
  if (areFeaturesStarted) return;
  areFeaturesStarted = true;
  stops.push(rooms.startFeatures());
}

provide({
  startFeatures,
  destroy() {
    for (const stop of stops.splice(0).reverse()) stop();
  },
});

const surroundings = () => ({
  build: MessagingAPI.buildVersion,
  mode: App.mode,
  isExtension: App.isChrome,
  isEdge: isEdge(),
  isMobileSize: App.platformInfo.isMobileSize,
  isConsumerLaunch: QueryString.has('consumerMode'),
  isMicrosoftConnected: App.resourceController?.search('outlook'),
});

function listenToPage(): () => void {
  const listening = new AbortController();
  const { signal } = listening;
  document.addEventListener('keydown', (event) => vent.pub('document:keydown', event), { signal });
  // a file that is dropped beside its place must not take the page's
  for (const name of ['dragover', 'drop']) window.addEventListener(name, (event) => event.preventDefault(), { signal });
  return () => listening.abort();
}
