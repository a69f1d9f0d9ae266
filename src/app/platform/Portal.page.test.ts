import { afterEach, expect, it, vi } from 'vitest';
import { App } from '../App';
import { fakeDevice } from '../testing/fakeDevice';
import { Portal, usePresetPortal } from './Portal';

/**
 * Replaces `window.parent`. Passing `window` itself makes the page count as top-level, even if the
 * tests run in a frame.
 */
const hostOf = (members: object) => vi.stubGlobal('parent', members);

afterEach(() => {
  vi.unstubAllGlobals();
  Portal.mode = 'regular';
  App.mode = 'regular';
  localStorage.clear();
});

it('imports no host preferences in a top-level page', () => {
  hostOf(window);
  Portal.init();
  expect([Portal.mode, App.mode]).toEqual(['regular', 'regular']);
  expect(Object.keys(App.getUniPref())).not.toContain('mode');
});

it('imports only the known preferences from the host page', () => {
  // Left over from an earlier host. `init` passes on an undefined version when the new host
  // reports none, and that must clear this one.
  App.setUniPref({ version: 'of an earlier host' });
  hostOf({ getPreference: () => ({ message_id: '12', mode: 'o365', sourcePenCode: 'acme', token: 'T' }) });
  Portal.init();
  expect([Portal.mode, App.mode]).toEqual(['webapp', 'o365']);
  const { messageId, mode, sourcePenCode, version, token } = App.getPref();
  // `toEqual` treats undefined properties as absent, so leaving out `version` and `token` asserts
  // that neither has a value.
  expect({ messageId, mode, sourcePenCode, version, token }).toEqual({
    messageId: '12',
    mode: 'o365',
    sourcePenCode: 'acme',
  });
  hostOf({ getPreference: () => ({ version: '2.1' }) });
  Portal.init();
  expect(Portal.getVersion()).toBe('2.1');
});

it('runs in a cross-origin frame', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const frame = document.createElement('iframe');
  // Without `allow-same-origin` the frame gets an opaque origin, so reading a host function from
  // its window throws.
  frame.sandbox.add('allow-scripts');
  document.body.append(frame);
  hostOf(frame.contentWindow!);
  Portal.init();
  Portal.logout();
  expect(App.mode).toBe('webapp');
  // One warning from `init` and one from `logout`; both errors are caught.
  expect(warn).toHaveBeenCalledTimes(2);
  frame.remove();
  warn.mockRestore();
});

it('forwards calls to a host page that implements them', () => {
  const host = { forceLogout: vi.fn(), postMessage: vi.fn() };
  hostOf(host);
  Portal.logout();
  // This host lacks the function, so the optional call does nothing and must not throw.
  Portal.removeAuthentication();
  Portal.close();
  expect(host.forceLogout).toHaveBeenCalledOnce();
  expect(host.postMessage).toHaveBeenCalledWith({ type: 'closeApp' }, '*');
});

it.each([
  ['mobile', () => fakeDevice()],
  ['chrome', () => vi.stubGlobal('chrome', { runtime: { id: 'extension' } })],
  ['electron', () => vi.stubGlobal('navigator', { userAgent: 'Mozilla/5.0 Chrome/120.0 Electron/28.1' })],
  ['portal', () => vi.stubGlobal('Pen', { penCode: 'brand' })],
])('detects the host mode: %s', (mode, arrange) => {
  hostOf(window);
  arrange();
  Portal.init();
  // After `init`, which assigns the mode and would overwrite `portal`. Without a preset it leaves
  // the detected mode alone.
  usePresetPortal();
  expect(App.mode).toBe(mode);
  const flags = {
    mobile: App.isMobileApp,
    chrome: App.isChrome,
    electron: App.isElectron,
    portal: App.getPref().penCode,
  };
  expect(Object.keys(flags).filter((name) => flags[name as keyof typeof flags])).toEqual([mode]);
});
