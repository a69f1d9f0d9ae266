import { App, provide } from '../app/App';
import { discoverClientInfo, setOSName } from '../app/clientInfo';
import type {} from '../app/Device';
import { whenDeviceReady } from '../app/deviceBridge';
import '../app/getCookie';
import '../app/log';
import { PlatformInfo } from '../app/PlatformInfo';
import { Portal } from '../app/Portal';
import { startPermissions } from '../app/permissionManagers';
import { loadPreferences } from '../app/preferences';
import { QueryString } from '../app/QueryString';
import { SingleModeManager } from '../app/SingleModeManager';
import { Version } from '../app/settings';
import '../app/startRooms';
import { addSlices, store } from '../app/store';
import { checkBrowser } from '../app/UADetect';
import { isEdge } from '../app/userAgent';
import { vent } from '../base/bus';
import type {} from '../connectors/events';
import { Locale, localeSlice } from '../locale/Locale';
import '../locale/languages';
import { startNotices } from '../notices';
import { MessagingAPI } from '../service/MessagingAPI';
import { ServiceAPI } from '../service/ServiceAPI';
import { ServiceService } from '../service/ServiceService';
import { UserSession } from '../service/UserSession';
import { startShell } from '../shell';
import { startSignIn } from '../sign-in';
import { tickOnClick } from '../view/Checkbox';
import { handOverToken } from './handOverToken';
import { portalCheck } from './portalCheck';
import { startSplash } from './splash';

declare module '../app/App' {
  interface Application {
    /** Ends everything that the start has begun. */
    destroy(): void;
  }
}

declare module '../base/bus' {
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

let areRoomsStarted = false;

/** The main page is loaded with them, so that it stands as soon as it is asked for. */
async function startRooms(): Promise<void> {
  const [rooms] = await Promise.all([import('./rooms'), import('../shell/openMainPage')]);
  if (areRoomsStarted) return;
  areRoomsStarted = true;
  stops.push(rooms.startRooms());
}

provide({
  startRooms,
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
