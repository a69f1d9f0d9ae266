import { vi } from 'vitest';
import type { DeviceRecord } from '../platform/deviceBridge';

/** Stubs the phone app's native shell until `vi.unstubAllGlobals()`. */
export function fakeDevice(record: Partial<DeviceRecord> = {}): void {
  vi.stubGlobal('cordova', {});
  vi.stubGlobal('device', { platform: 'Android', version: '9', ...record });
}
