import { afterEach, expect, it, vi } from 'vitest';
import { vent } from '#base/bus';
import { App } from '../App';
import { QueryString } from './QueryString';

/** Simulates a page at this URL. URLs written to the history are collected in `visited`. */
function open(address: string): { visited: string[]; reload(): void } {
  const { origin, pathname, search, hash } = new URL(`https://mail.example${address}`);
  const page = { visited: [] as string[], reload: vi.fn() };
  vi.stubGlobal('location', { origin, pathname, search, hash, reload: page.reload });
  vi.stubGlobal('history', { state: null, replaceState: (_: null, __: string, url: string) => page.visited.push(url) });
  QueryString.init();
  return page;
}

afterEach(() => {
  vi.unstubAllGlobals();
  QueryString.list = {};
});

it.each([
  ['?T=abc', 't', 'abc'],
  ['?AuthGuid=1', 'authguid', '1'],
  ['?t=ab==', 't', 'ab=='],
  ['?e=user%2Bnews%40x.com', 'e', 'user+news@x.com'],
  ['?e=user+news@x.com', 'e', 'user+news@x.com'],
  ['?ErrorMsg=Not+allowed%2B', 'ErrorMsg', 'Not allowed+'],
  ['?compose=%7B%22subject%22%3A%22100%2525%22%7D', 'compose', '{"subject":"100%25"}'],
  ['?x=100%', 'x', '100%'],
  ['?mg=12ab-34cd', 'mg', '12ab34cd'],
  ['?tl=', 'tl', ''],
  ['?tl', 'tl', 'null'],
  ['?a=1?b=2', 'b', undefined],
  ['#m/inbox?r=1', 'r', '1'],
  ['?a=1#m?r=1', 'r', undefined],
  ['?a=1', 'constructor', undefined],
])('reads from %s that %s is %s', (address, name, value) => {
  open(`/acme/${address}`);
  expect(App.launchParameter?.(name)).toBe(value);
  expect(QueryString.has(name)).toBe(value !== undefined);
});

it('saves the preview and fullscreen parameters as preferences', () => {
  open('/acme/?preview=12-34&fullscreen=1');
  expect(App.getPref()).toMatchObject({ preview: '1234', fullscreen: '1' });
});

it('forwards parameters to another URL with their encoding intact', () => {
  open('/acme/?sm=1&x=2&ic=a%26b%3D');
  const address = `https://proxy.example/${QueryString.appendUrl()}`;
  expect(QueryString.slice(address)).toEqual({ ic: 'a%26b%3D', sm: '1' });
  expect(QueryString.appendUrl(['nothing'])).toBe('');
});

it('publishes the events of e-mail link parameters in a fixed order', () => {
  const calls: unknown[] = [];
  const context = {};
  vent.on('querystring:registration', (value) => calls.push(['r', value]), context);
  vent.on('querystring:setpassword', (value) => calls.push(['sp', value]), context);
  open('/acme/?sp=token&r=1');
  expect([QueryString.check(), QueryString.launch()]).toEqual([true, true]);
  QueryString.cleanItem('sp');
  QueryString.launch();
  vent.destroy(context);
  expect(calls).toEqual([
    ['r', '1'],
    ['sp', 'token'],
    ['r', '1'],
  ]);
  open('/acme/?e=a@b.example');
  expect([QueryString.check(), QueryString.launch()]).toEqual([false, false]);
});

it('removes only the tokens from the URL', () => {
  const page = open('/acme/?Client=webapp&t=x&Token=a=&AuthGuid=1#m/am/?t=y');
  QueryString.hideTokens();
  expect(page.visited).toEqual(['https://mail.example/acme/?Client=webapp#m/am/']);
  expect(page.reload).not.toHaveBeenCalled();
  expect(QueryString.get('t')).toBe('x');
});

it('removes only the e-mail link parameters from the URL', () => {
  const page = open('/acme/?rc=x&e=a@b.example&IC=y#m/am/');
  QueryString.hideLinks();
  expect(page.visited).toEqual(['https://mail.example/acme/?e=a@b.example#m/am/']);
});

it('reloads without a parameter only if the URL had it', () => {
  const page = open('/acme/?Client=webapp&t=x');
  QueryString.remove('ic');
  expect(page.reload).not.toHaveBeenCalled();
  QueryString.remove('t');
  expect(page.visited).toEqual(['https://mail.example/acme/?Client=webapp']);
  expect(page.reload).toHaveBeenCalledOnce();
});
