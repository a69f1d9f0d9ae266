import { App } from '../App';
import { setting } from '../settings';
import { deviceBridge } from './deviceBridge';
import { extension } from './extension';
import { embedding, type HostMode } from './platformFlags';

/** Functions that a host page may expose to the application in its frame. */
interface HostPage {
  getPreference?(): { sourcePenCode?: string; message_id?: string; version?: string; mode?: string };
  forceLogout?(): void;
  removeAuthentication?(): void;
}

/** The interface to the host page when the application runs in a frame. */
export const Portal = {
  /** "webapp" in another page's frame, otherwise "regular". */
  get mode() {
    return embedding.mode;
  },
  set mode(mode) {
    embedding.mode = mode;
  },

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

  /** The client version that the host page reports. */
  getVersion: () => App.getPref().version,

  logout: () => askHost((host) => host.forceLogout?.()),
  removeAuthentication: () => askHost((host) => host.removeAuthentication?.()),
  close: () => window.parent.postMessage({ type: 'closeApp' }, '*'),
  reload: () => App.reload(),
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
  if (App.isElectron) return 'electron';
  return Portal.mode === 'webapp' && App.getPref().mode === 'o365' ? 'o365' : Portal.mode;
}
