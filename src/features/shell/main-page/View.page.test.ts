import { html } from 'lit-html';
import { afterEach, expect, it, vi } from 'vitest';
import { vent } from '#base/bus';
import { ServiceUser } from '#service/user/ServiceUser';
import { View } from './View';

const place = document.createElement('div');

afterEach(() => {
  vent.destroy(View);
  place.replaceChildren();
  ServiceUser.Data.settings = undefined;
});

it('replaces a template’s previous output, and keeps the container’s other content', () => {
  View.initBinding();
  View.initBinding();
  const onClick = vi.fn();
  const content = ({ SEND }: { SEND: string }) =>
    html`<form class="SEModule DOZ-Compose"><button @click=${onClick}>${SEND}</button></form>`;
  place.innerHTML = '<p class="SEModule">Other</p>';
  const draw = (SEND: string, replace = false) =>
    vent.pub('view:apply:template', { content, container: place, textpack: { SEND } as never, replace });
  draw('Send');
  draw('Senden');
  expect(place.textContent).toBe('OtherSenden');
  place.querySelector('button')!.click();
  expect(onClick).toHaveBeenCalledOnce();
  draw('Envoyer', true);
  expect(place.textContent).toBe('Envoyer');
});

it.each([
  [{ name: 'Partner', type: 'Guest' }, 'Partner'],
  [{ type: 'Professional' }, 'Professional user'],
  [{ type: 'Guest' }, 'Guest user'],
])('returns the display name of the user group %o', (userGroup, expected) => {
  ServiceUser.Data.settings = { userGroup };
  expect(View.userGroupName()).toBe(expected);
});

it('lets the user cancel what the loader waits for', () => {
  const told: unknown[] = [];
  vent.on('show:main:page:loader', (text) => told.push(text), View);
  vent.on('hide:main:page:loader', () => told.push('hidden'), View);
  const cancel = () => vent.pub('cancel:download:attachment:xhr');
  View.showLoading('Request', { abort: () => told.push('aborted') }, () => told.push('called back'));
  cancel();
  cancel();
  let hide = () => {};
  // the first target is no longer shown
  View.showLoading('Other', { abort: () => told.push('aborted') });
  View.showLoading('Function', (hideLoader) => {
    hide = hideLoader;
  });
  cancel();
  hide();
  View.showLoading('Nothing');
  cancel();
  expect(told).toEqual([
    'Request',
    'aborted',
    'hidden',
    'called back',
    'Other',
    'Function',
    'hidden',
    'Nothing',
    'hidden',
  ]);
});

it.each([true, false])('shows an alert, with the native dialog of the device: %s', (isNative) => {
  const [native, own, callback] = [vi.fn(), vi.fn(), () => {}];
  if (isNative) Object.assign(navigator, { notification: { alert: native } });
  vent.on('alert:event', own, View);
  View.initBinding();
  vent.pub('view:alert', 'No preview', callback, 'Files', 'OK');
  Reflect.deleteProperty(navigator, 'notification');
  expect(native.mock.calls).toEqual(isNative ? [['No preview', callback, 'Files', 'OK']] : []);
  expect(own.mock.calls).toEqual(isNative ? [] : [[{ text: 'No preview', callback, title: 'Files' }]]);
});
