export const startFlags = {
  shouldFillCredentials: true,
  /** Submits the address. */
  shouldSSOLogin: true,
  shouldSelectPortal: true,
  /** Submits the password. */
  shouldPortalLogin: true,
  /** Opens the panel with all modules. */
  shouldSelectDashboard: false,
  /** Opens the account's message. */
  shouldSelectFirstMail: true,
  /** Opens Apps instead of a message. */
  shouldSelectApps: false,
  shouldSelectOutlookInstall: false,
  shouldSimulateO365Mode: false,
  shouldForwardMail: false,
  shouldSimulateNotification: false,
  shouldComposeNewMesage: true,
  shouldLoadPartnerLogos: false,
  shouldLoadCustomerImages: false,
  shouldLoadSettingsPage: false,
  /** Opens the preview of `attachmentGuid`. */
  shouldSimulateActityUI: false,
  shouldPrintMessage: false,
};

export type Flags = typeof startFlags;

export interface TestAccount {
  email: string;
  password: string;
  /** The portal to choose, if the account has several. */
  penGuid?: string;
  mailGuidToSelect?: string;
  /** Replaces the directory's address. */
  apiServer?: string;
  /** The value of the global `WEB_VPS` for that server. */
  WEB_VPS?: boolean;
}

/** The content of `automation.local.json`. */
export interface LocalSettings {
  account?: TestAccount;
  flags?: Partial<Flags>;
  /** Where a page on port 8080 is sent. */
  webAppUrl?: string;
  attachmentGuid?: string;
  partner?: { name: string; icon: string; poweredByImage: string };
  customer?: { title: string; userAddress: string; icon: string; banner: string };
}

/** Fetched from the development server and not imported, so that no bundle can contain the password. */
export async function loadLocalSettings(): Promise<LocalSettings> {
  const response = await fetch('/automation.local.json', { headers: { Accept: 'application/json' } });
  return response.ok ? response.json() : {};
}

/** The address that the page must leave for, if any. 8080 is also this project's own port, hence the origin check. */
export function redirectTarget({ port, origin }: Pick<Location, 'port' | 'origin'>, webAppUrl?: string) {
  return port === '8080' && webAppUrl && new URL(webAppUrl, origin).origin !== origin ? webAppUrl : undefined;
}
