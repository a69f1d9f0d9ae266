import { App, provide } from '../App';
import { setting } from '../settings';
import { deviceBridge } from './deviceBridge';
import { extension } from './extension';

/** Where the application runs: in a plain page, in another page's frame, or in one of the hosts made for it. */
export type HostMode = 'regular' | 'webapp' | 'o365' | 'mobile' | 'chrome' | 'electron' | 'portal';

declare module '../App' {
  interface Application {
    mode: HostMode;
    readonly platform: 'web' | 'mobile';
    /** Whether a browser extension shows the page. */
    readonly isChrome: boolean;
    /** Whether the desktop shell shows the page. */
    readonly isElectron: boolean;
    readonly isMobileApp: boolean;
  }
}

/** What a page may offer to the application in its frame. */
interface HostPage {
  getPreference?(): { sourcePenCode?: string; message_id?: string; version?: string; mode?: string };
  forceLogout?(): void;
  removeAuthentication?(): void;
}

const isElectron = () => navigator.userAgent.includes('Electron/');

/** The bridge to the page that shows the application in a frame. */
export const Portal = {
  mode: 'regular' as 'regular' | 'webapp',

  /** Finds out where the application runs, and takes over what a host page gives. */
  init(): void {
    if (window !== window.parent) {
      Portal.mode = 'webapp';
      askHost((host) => {
        if (!host.getPreference) return;
        const { sourcePenCode, message_id: messageId, version, mode } = host.getPreference();
        App.setPref({ sourcePenCode, messageId, version, mode });
      });
    }
    App.mode = hostMode();
  },

  logout: () => askHost((host) => host.forceLogout?.()),
  removeAuthentication: () => askHost((host) => host.removeAuthentication?.()),
  close: () => window.parent.postMessage({ type: 'closeApp' }, '*'),
};

/** A build for one portal brings that portal's record. Call it once the portal of the address is known. */
export function usePresetPortal(): void {
  const portal = setting('Pen');
  if (!portal) return;
  App.setPref(portal);
  App.mode = 'portal';
}

/** A page of another origin cannot be asked; the application then runs without it. */
function askHost(ask: (host: HostPage) => void): void {
  try {
    ask(window.parent as unknown as HostPage);
  } catch (error) {
    console.warn('The host page did not answer:', error);
  }
}

function hostMode(): HostMode {
  if (deviceBridge()) return 'mobile';
  if (extension()) return 'chrome';
  if (isElectron()) return 'electron';
  return Portal.mode === 'webapp' && App.getPref().mode === 'o365' ? 'o365' : Portal.mode;
}

provide({
  mode: 'regular',
  get platform() {
    return deviceBridge() ? 'mobile' : 'web';
  },
  get isChrome() {
    return extension() !== undefined;
  },
  get isElectron() {
    return isElectron();
  },
  get isMobileApp() {
    return deviceBridge() !== undefined;
  },
});
