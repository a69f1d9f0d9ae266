import { afterEach, beforeEach, expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { registerModule } from '#view/modules';
import '../../../view/styles/index.css';
import type { PopupModuleRequest } from '../events';
import { PopupModulePresenter } from './PopupModulePresenter';

let presenter: PopupModulePresenter;
let closeLater: (() => void) | undefined;
const log: string[] = [];
const container = () => document.getElementById('PopupModuleContainer')!;
const isOpen = () => container().checkVisibility() && container().querySelector('dialog')!.open;

const request: PopupModuleRequest = {
  title: 'Your signature',
  route: { parts: { module: 's', guid: 'esignature' } },
  onClose: () => log.push('closed'),
};

class Screen {
  constructor(root: HTMLElement, { route }: { route: { guid?: string | null | undefined } }) {
    root.textContent = `${route.guid}`;
  }
  destroy(done?: () => void): void {
    log.push('released');
    done?.();
  }
}

beforeEach(() => {
  App.portalPermissionsManager = {} as never;
  registerModule('s', { items: { v: async () => Screen } });
  document.body.innerHTML = '<div id="PopupModuleContainer" class="PopupModuleContainer hide"></div>';
  presenter = new PopupModulePresenter(container());
  log.length = 0;
});
afterEach(() => {
  presenter.destroy();
  document.body.replaceChildren();
});

const body = () => container().querySelector('.panel-body')!.textContent;

it('shows an item in a dialog, then replaces it with the next one', async () => {
  for (const guid of ['esignature', 'profile']) {
    vent.pub('open:popup:module', { ...request, route: { parts: { module: 's', guid } } });
    await expect.poll(body).toBe(guid);
    expect([isOpen(), container().querySelector('h2')!.textContent]).toEqual([true, 'Your signature']);
  }
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => log).toEqual(['released', 'released', 'closed']);
  expect(isOpen()).toBe(false);
});

it('lets onBeforeClose decide when the dialog closes', async () => {
  vent.pub('open:popup:module', { ...request, onBeforeClose: (_, close) => (closeLater = close) });
  await expect.poll(body).toBe('esignature');
  await userEvent.click(container().querySelector('.icon-close')!);
  expect([isOpen(), log]).toEqual([true, []]);
  closeLater!();
  expect([isOpen(), log]).toEqual([false, ['released', 'closed']]);
  vent.pub('close:popup:module');
  expect(log.length).toBe(2);
});

it('closes when another item opens behind it, as after Back', async () => {
  vent.pub('open:popup:module', { ...request, onBeforeClose: () => {} });
  await expect.poll(body).toBe('esignature');
  vent.pub('app:on:route', { module: 'd' }, { hasSubActionChanged: true });
  await Promise.resolve();
  expect(isOpen()).toBe(true);
  vent.pub('app:on:route', { module: 'd' }, { hasGuidChanged: true });
  await Promise.resolve();
  expect([isOpen(), log]).toEqual([false, ['released', 'closed']]);
});
