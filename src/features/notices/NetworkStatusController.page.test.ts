import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import '#locale/testing/useEnglish';
import { NetworkStatusController } from './NetworkStatusController';

const context = {};
let controller: NetworkStatusController;
let isReachable: boolean;
let heard: string[];
const bar = () => document.getElementById('network-status-header')!.textContent;
const seconds = (count: number) => vi.advanceTimersByTime(count * 1000);

/** Answers every check at once. */
class FakeImage {
  onload?: () => void;
  onerror?: () => void;
  set src(_address: string) {
    heard.push('check');
    if (isReachable) this.onload?.();
    else this.onerror?.();
  }
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  vi.stubGlobal('Image', FakeImage);
  vi.spyOn(App, 'reload').mockImplementation(() => void heard.push('reload'));
  document.body.innerHTML = '<div id="portalBannerContainer"><div id="network-status-header"></div></div>';
  heard = [];
  isReachable = true;
  vent.on('app:resume', (from) => void heard.push(`resume ${from}`), context);
  vent.on('close:alert:event', () => void heard.push('close'), context);
  vent.on('show:main:page:loader', (text) => void heard.push(`${text}`), context);
  controller = new NetworkStatusController();
});

afterEach(() => {
  controller.destroy();
  vent.destroy(context);
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

/** Until the bar stands. */
function loseConnection(): void {
  isReachable = false;
  seconds(5 + 5 * 30);
}

it('takes five failures for a hiccup, shows the bar at the sixth, and tells of the return', () => {
  isReachable = false;
  seconds(5 + 4 * 30);
  expect([heard.length, bar()]).toEqual([5, '']);
  seconds(30);
  expect(bar()).toContain('You are not connected');
  expect(document.querySelector('.disconnected .banner')).not.toBe(null);

  heard = [];
  seconds(20);
  isReachable = true;
  seconds(10);
  expect(heard).toEqual(['check', 'check', 'check', 'close', 'resume network']);
  expect([bar(), document.querySelector('.disconnected, .banner')]).toEqual(['', null]);
  heard = [];
  seconds(20);
  expect(heard).toEqual(['check', 'check']);
});

it('looks every two minutes while all is well', () => {
  seconds(245);
  expect(heard).toEqual(['check', 'check', 'check']);
});

it('reloads the page at the first sign of life after the user asked for it', () => {
  loseConnection();
  heard = [];
  document.querySelector<HTMLElement>('.banner .btn')!.click();
  expect(heard).toEqual(['Reconnecting', 'check']);
  expect(bar()).not.toBe('');
  vent.pub('retry:online:status');
  vent.pub('update:online:status', true);
  expect(heard).toEqual(['Reconnecting', 'check', 'check', 'reload']);
  expect(bar()).toBe('');
});

it('notices the next loss after another try brought the connection back', () => {
  loseConnection();
  isReachable = true;
  vent.pub('retry:online:status');
  expect(bar()).toBe('');
  isReachable = false;
  seconds(10 + 5 * 30);
  expect(bar()).not.toBe('');
});

it('shows one bar at once when a request failed, and takes it away with the next answer', () => {
  vent.pub('show:offline:alert');
  vent.pub('show:offline:alert');
  vent.pub('assign:offline:status');
  expect(document.querySelectorAll('.banner .btn').length).toBe(1);
  vent.pub('update:online:status', true);
  expect([bar(), heard]).toEqual(['', ['close', 'resume network']]);
});

it('has one window for what takes too long, which another try closes', () => {
  vent.pub('show:timeout:alert');
  vent.pub('show:timeout:alert');
  const open = document.querySelectorAll<HTMLElement>('dialog[open]');
  expect([open.length, open[0]?.querySelectorAll('button').length]).toEqual([1, 1]);
  open[0]?.querySelector('button')?.click();
  expect(heard).toEqual(['reload']);
  vent.pub('retry:online:status');
  expect(document.querySelector('dialog[open]')).toBe(null);
});
