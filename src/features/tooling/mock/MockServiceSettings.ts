/*
 * Supplies the portal settings and application downloads of mock mode as fixed data. The portal
 * settings take their `universalAccess` from the same downloads that `getData` returns.
 */
import type { ServiceSettings } from '#app/portal/portalSettings';

/**
 * One object shared by many settings, so changing it through one of them would change the others.
 */
const on = { enabled: true };
/**
 * Spreading makes a new object, so that the link does not end up in the shared `on`.
 */
const download = (name: string) => ({ ...on, downloadLink: `https://sample.example/apps/${name}` });

const downloads = {
  outlookToolbar: download('outlook'),
  chromeExtension: download('chrome'),
  desktopApp: { ...on, downloadLink: '' },
  desktopAppMac: download('desktop-mac'),
  iOS: download('ios'),
  android: download('android'),
  blackBerry: download('blackberry'),
  windowsPhone8: download('windows-phone'),
  macApp: download('mac'),
  office365: download('office-365'),
};

export const MockServiceSettings = {
  /** The application downloads, whatever is asked for. */
  getData: (..._names: string[]) => downloads,
};

/** The portal's settings in mock mode, from which the permissions are derived. */
export const mockPortalSettings = (): ServiceSettings => ({
  secureEmail: on,
  createMessage: { ...on, restrictions: 'None', files: on },
  messageTracking: on,
  notificationServices: on,
  secureLargeFiles: on,
  eSignatures: on,
  campaigns: on,
  enableLabels: { enabled: false },
  universalAccess: MockServiceSettings.getData(),
});
