import { vi } from 'vitest';
import type { DeviceRecord } from '../platform/deviceBridge';

/** Plays the phone app's shell in a test, until `vi.unstubAllGlobals()`. */
export function fakeDevice(record: Partial<DeviceRecord> = {}): void {
  vi.stubGlobal('cordova', {});
  vi.stubGlobal('device', { platform: 'Android', version: '9', ...record });
}
