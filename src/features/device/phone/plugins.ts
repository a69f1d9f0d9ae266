import type { SharedFile } from '#app/platform/Device';
import { device } from '#app/platform/deviceBridge';
import type { DeviceContact } from '#model/people/UserContact';

type Ok<T = void> = (result: T) => void;
type Fail = (error?: unknown) => void;

export interface PushOptions {
  android: { senderID: string | undefined; icon: string; clearBadge: boolean };
  ios: { badge: boolean; sound: boolean; alert: boolean; clearBadge: boolean };
}

export interface PushNotice {
  message?: string;
  /** `foreground` is false when the user opened the app from the notice. */
  additionalData?: { foreground?: boolean };
}

export interface PushHandle {
  on(event: 'registration', handler: Ok<{ registrationId?: string }>): void;
  on(event: 'notification', handler: Ok<PushNotice>): void;
  on(event: 'error', handler: Fail): void;
  unregister(ok: Ok, fail: Fail): void;
}

/** A share from another Android app. */
export interface Intent {
  clipItems?: Array<{ uri: string; extension?: string }>;
}

interface FileEntry {
  file(ok: Ok<SharedFile>, fail: Fail): void;
}

interface FingerprintReader {
  isAvailable?: boolean;
  isHardwareDetected?: boolean;
  hasEnrolledFingerprints?: boolean;
}

/** The globals of the phone's native shell. A build may lack any plugin. */
interface Shell {
  PushNotification?: { init(options: PushOptions): PushHandle };
  /** Android only. */
  FingerprintAuth?: {
    isAvailable(ok: Ok<FingerprintReader>, fail: Fail): void;
    encrypt(options: { clientId: string }, ok: Ok, fail: Fail): void;
  };
  plugins?: {
    /** Android only. `getCordovaIntent` gives the intent that launched the app, also after a reload of the page. */
    intent?: { setNewIntentHandler(ok: Ok<Intent>): void; getCordovaIntent(ok: Ok<Intent>, fail: Fail): void };
    /** iOS only. */
    touchid?: { isAvailable(ok: Ok, fail: Fail): void; verifyFingerprint(text: string, ok: Ok, fail: Fail): void };
  };
  /** Defined by the application; iOS calls it with the address of a file that is opened in the app. */
  handleOpenURL?(address: string): void;
  resolveLocalFileSystemURL?(address: string, ok: Ok<FileEntry>, fail: Fail): void;
  navigator: { contacts?: { find(fields: string[], ok: Ok<DeviceContact[]>, fail: Fail): void } };
  cordova?: {
    InAppBrowser?: { open: typeof window.open };
    plugins?: { printer?: { print(html: string): void } };
  };
}

export const shell = globalThis as unknown as Shell;

export const devicePlatform = (): string | undefined => device()?.platform.toLowerCase();
