/** The phone app's native shell. Its plugins are declared in `features/device/phone/plugins.ts`. */
export interface DeviceBridge {}

export interface DeviceRecord {
  /** "Android", "iOS" or the like. */
  platform: string;
  version: string;
  uuid?: string;
}

/** The phone's native dialogs. */
export interface DeviceDialogs {
  alert(text: string, callback?: () => void, title?: string, buttonName?: string): void;
  /** The callback receives the 1-based index of the chosen button. */
  confirm(text: string, callback: (button: number) => void, title?: string, buttonNames?: string[]): void;
}

const page = globalThis as unknown as {
  cordova?: DeviceBridge | null;
  device?: DeviceRecord | null;
  navigator?: { userAgent: string; notification?: DeviceDialogs };
};

/** The bridge to the phone app's shell; undefined in a browser. */
export const deviceBridge = (): DeviceBridge | undefined => page.cordova ?? undefined;

/** Information about the phone. May be undefined until the bridge is ready. */
export const device = (): DeviceRecord | undefined => page.device ?? undefined;

export const deviceDialogs = (): DeviceDialogs | undefined => page.navigator?.notification;

/** Calls back when the bridge is ready, or immediately if there is none. */
export function whenDeviceReady(callback: () => void): void {
  const isPhone = /iPhone|iPod|iPad|Android|BlackBerry|IEMobile/.test(navigator.userAgent);
  if (deviceBridge() && isPhone) document.addEventListener('deviceready', callback, { once: true });
  else callback();
}
