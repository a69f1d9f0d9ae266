import { setting } from '#app/settings';
import { loadScript } from '#base/loadScript';
import type { AdministratorRecord } from '#service/portal/administration';

declare module '#app/settings' {
  interface Settings {
    /** The administrator console's script. Its origin must be the page's own, or one of `SCRIPT_ORIGINS`. */
    ADMIN_CONSOLE_URL?: string;
  }
}

/** The console asks the application to publish a bus event. */
export interface ConsoleRequest {
  options?: {
    event: string;
    data?: unknown;
    /** A `to` of "support" stands for the portal's administrator address. */
    extraOptions?: { to?: string };
    callbackFunction?: unknown;
  };
}

export interface ConsoleSettings {
  dom: HTMLElement;
  serviceGuid: string;
  sessionId: string;
  /** The base address of the directory API. */
  acxUrl: string;
  sessionRequester(callback?: (sessionId: string) => void): Promise<AdministratorRecord>;
  webappCallback(request: ConsoleRequest): void;
  gatewayGuid: string | undefined;
  messageRuleGuid: string | undefined;
}

/** The administrator console, a separate program that draws the portal's administration views. */
export interface AdminConsole {
  init(settings: ConsoleSettings): void;
  showViewById(guid: string): void;
  setIsAcxLogin(isAcxLogin: boolean): void;
  destroy(dom: HTMLElement): void;
}

const page = globalThis as { ACX_MOD?: AdminConsole };
let loading: Promise<void> | undefined;

/** Loads the console's script once. Rejects if that fails; the next call then tries again. */
export async function loadConsole(): Promise<AdminConsole> {
  if (!page.ACX_MOD) {
    loading ??= loadScript(setting('ADMIN_CONSOLE_URL') || '/acx-module.min.js').finally(() => {
      loading = undefined;
    });
    await loading;
  }
  if (!page.ACX_MOD) throw new Error('The administrator console did not load.');
  return page.ACX_MOD;
}
