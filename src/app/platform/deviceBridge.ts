/** What the phone app's shell offers to the page it shows. The rooms that use one of its plugins add that here. */
export interface DeviceBridge {}

export interface DeviceRecord {
  /** "Android", "iOS" or the like. */
  platform: string;
  version: string;
  uuid?: string;
}

/** The phone's own dialogs. */
export interface DeviceDialogs {
  alert(text: string, callback?: () => void, title?: string, buttonName?: string): void;
  /** Calls back with the place of the chosen button, counted from 1. */
  confirm(text: string, callback: (button: number) => void, title?: string, buttonNames?: string[]): void;
}

const page = globalThis as unknown as {
  cordova?: DeviceBridge | null;
  device?: DeviceRecord | null;
  navigator?: { userAgent: string; notification?: DeviceDialogs };
};

/** The bridge to the phone app's shell; undefined in a browser. */
export const deviceBridge = (): DeviceBridge | undefined => page.cordova ?? undefined;

/** The phone that runs the app; the shell may tell it only once the bridge is ready. */
export const device = (): DeviceRecord | undefined => page.device ?? undefined;

export const deviceDialogs = (): DeviceDialogs | undefined => page.navigator?.notification;

/** Calls back when the bridge is ready: at once where there is none to wait for. */
export function whenDeviceReady(callback: () => void): void {
  const isPhone = /iPhone|iPod|iPad|Android|BlackBerry|IEMobile/.test(navigator.userAgent);
  if (deviceBridge() && isPhone) document.addEventListener('deviceready', callback, { once: true });
  else callback();
}
