/*
 * Covers both paths of `whenDeviceReady`: an immediate call without a bridge and a deferred one
 * with it.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { fakeDevice } from '../testing/fakeDevice';
import { whenDeviceReady } from './deviceBridge';

afterEach(() => vi.unstubAllGlobals());

it('waits for the bridge only in the phone app', () => {
  const start = vi.fn();
  vi.stubGlobal('navigator', { userAgent: 'Mozilla/5.0 (Linux; Android 9)' });
  whenDeviceReady(start);
  expect(start).toHaveBeenCalledTimes(1);
  fakeDevice();
  whenDeviceReady(start);
  expect(start).toHaveBeenCalledTimes(1);
  document.dispatchEvent(new Event('deviceready'));
  // The listener is registered with `once`, so a repeated event must not start the application
  // again.
  document.dispatchEvent(new Event('deviceready'));
  expect(start).toHaveBeenCalledTimes(2);
});
