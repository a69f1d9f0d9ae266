import { afterEach, expect, it } from 'vitest';
import { vent } from '#base/bus';
import { BaseController } from './BaseController';

class TestController extends BaseController {
  readonly calls: string[] = [];

  constructor() {
    super();
    vent.on('load:locale', this.record, this);
    this.stops.push(() => void this.calls.push('stopped'));
  }

  record(): void {}

  protected override onDestroy(done?: () => void): void {
    this.calls.push('destroyed');
    done?.();
  }
}

afterEach(() => document.body.replaceChildren());

it('binds listeners in a view or the document and removes them on destroy', () => {
  document.body.innerHTML = `
    <div class="tile" id="view"><p class="tile"><b class="icon"></b></p></div>
    <p class="tile"><b class="icon"></b></p>`;
  const root = document.getElementById('view')!;
  const [inside, outside] = document.querySelectorAll<HTMLElement>('.icon');
  const controller = new TestController();
  const { calls } = controller;
  const context = { name: 'context' };
  controller.listenToElement({ root }, 'click .tile .icon', () => void calls.push('first'));
  controller.listenToElement({ root }, 'click .tile .icon', () => void calls.push('second'));
  controller.listenToElement(
    null,
    'click .icon',
    function (this: typeof context) {
      calls.push(this.name);
    },
    context,
  );

  const act = () => {
    calls.length = 0;
    inside!.click();
    outside!.click();
    return [...calls];
  };
  expect(act()).toEqual(['first', 'second', 'context', 'context']);
  controller.unbindElementEvents();
  expect(act()).toEqual(['context', 'context']);
  expect(vent.isSubscribed('load:locale', controller.record, controller)).toBe(true);
  calls.length = 0;
  controller.destroy(() => void calls.push('done'));
  expect(calls).toEqual(['stopped', 'destroyed', 'done']);
  expect(act()).toEqual([]);
  expect(vent.isSubscribed('load:locale', controller.record, controller)).toBe(false);
});

it('asks before the page unloads only if the option is set, until the warning is unregistered', () => {
  class Uploader extends BaseController {}
  const isAsked = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  new Uploader({ shouldListenForAppUnload: false });
  expect(isAsked()).toBe(false);
  const uploader = new Uploader({ shouldListenForAppUnload: true });
  uploader.destroy();
  expect(isAsked()).toBe(true);
  uploader.unRegisterPreventWindowClose();
  expect(isAsked()).toBe(false);
});
