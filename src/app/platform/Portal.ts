import { App, provide } from '../App';
import { setting } from '../settings';
import { deviceBridge } from './deviceBridge';
import { extension } from './extension';

/** Where the application runs: a top-level page, another page's frame, or one of its dedicated hosts. */
export type HostMode = 'regular' | 'webapp' | 'o365' | 'mobile' | 'chrome' | 'electron' | 'portal';

declare module '../App' {
  interface Application {
    mode: HostMode;
    readonly platform: 'web' | 'mobile';
    /** Whether the page runs in a browser extension. */
    readonly isChrome: boolean;
    /** Whether the page runs in the desktop shell. */
    readonly isElectron: boolean;
    readonly isMobileApp: boolean;
  }
}

/** Functions that a host page may expose to the application in its frame. */
interface HostPage {
  getPreference?(): { sourcePenCode?: string; message_id?: string; version?: string; mode?: string };
  forceLogout?(): void;
  removeAuthentication?(): void;
}

const isElectron = () => navigator.userAgent.includes('Electron/');

/** The interface to the host page when the application runs in a frame. */
export const Portal = {
  mode: 'regular' as 'regular' | 'webapp',

  /** Detects the host mode and imports the host page's preferences. */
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

/** Applies the portal preset of a single-portal build. Call it after the URL's portal has been resolved. */
export function usePresetPortal(): void {
  const portal = setting('Pen');
  if (!portal) return;
  App.setPref(portal);
  App.mode = 'portal';
}

/** Accessing a cross-origin host throws; the application then continues without it. */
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
