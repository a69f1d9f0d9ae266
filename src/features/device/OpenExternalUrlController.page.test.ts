import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { App } from '#app/App';
import type { PlatformInfo } from '#app/platform/PlatformInfo';
import { fakeDevice } from '#app/testing/fakeDevice';
import { OpenExternalUrlController } from './OpenExternalUrlController';

const address = 'https://x.example/';
const external = `<a rel="external noopener" href="${address}"><b>x</b></a>`;
const inMessage = (href: string) =>
  `<div class="DOZ-Message"><div id="body" data-html='<a href="${href}"><b>x</b></a>'></div></div>`;

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

it.each([
  ['app', external, true, [[address, '_system', 'location=yes']]],
  ['app', inMessage(address), true, [[address, '_system', 'location=yes']]],
  ['app', `<a href="${address}"><b>x</b></a>`, false, []],
  ['app', inMessage('#m/am/c/'), false, []],
  ['app', inMessage('file:///etc/hosts'), true, []],
  ['app', inMessage('content://sms/1'), true, []],
  ['app', inMessage(' INTENT://scan/'), true, []],
  ['phone browser', external, true, [[address, '_blank', 'noopener,noreferrer']]],
  ['desktop app', external, false, [[address, '_system', 'location=yes']]],
  ['desktop browser', external, false, []],
])('in the %s, handles a click in %s', (host, markup, isCancelled, opened) => {
  if (host === 'app') fakeDevice();
  App.mode = host === 'desktop app' ? 'electron' : 'regular';
  App.platformInfo = { isMobile: !host.startsWith('desktop') } as PlatformInfo;
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  const controller = new OpenExternalUrlController();
  onTestFinished(() => controller.destroy());

  document.body.innerHTML = markup;
  const body = document.getElementById('body');
  if (body) body.attachShadow({ mode: 'open' }).innerHTML = body.dataset.html!;
  // A plain event, unlike a mouse event, does not follow the link.
  const click = new Event('click', { bubbles: true, cancelable: true, composed: true });
  (body?.shadowRoot ?? document).querySelector('b')!.dispatchEvent(click);
  expect([click.defaultPrevented, open.mock.calls]).toEqual([isCancelled, opened]);
});
