import { afterEach, expect, it } from 'vitest';
import { vent } from '#base/bus';
import { BaseController } from './BaseController';

class TestController extends BaseController {
  readonly heard: string[] = [];

  constructor() {
    super();
    vent.on('load:locale', this.hear, this);
    this.stops.push(() => void this.heard.push('stopped'));
  }

  hear(): void {}

  protected override onDestroy(done?: () => void): void {
    this.heard.push('destroyed');
    done?.();
  }
}

afterEach(() => document.body.replaceChildren());

it('binds inside a view or in the whole page, and releases everything at its end', () => {
  document.body.innerHTML = `
    <div class="tile" id="view"><p class="tile"><b class="icon"></b></p></div>
    <p class="tile"><b class="icon"></b></p>`;
  const root = document.getElementById('view')!;
  const [inside, outside] = document.querySelectorAll<HTMLElement>('.icon');
  const controller = new TestController();
  const { heard } = controller;
  const context = { name: 'context' };
  controller.listenToElement({ root }, 'click .tile .icon', () => void heard.push('first'));
  controller.listenToElement({ root }, 'click .tile .icon', () => void heard.push('second'));
  controller.listenToElement(
    null,
    'click .icon',
    function (this: typeof context) {
      heard.push(this.name);
    },
    context,
  );

  const act = () => {
    heard.length = 0;
    inside!.click();
    outside!.click();
    return [...heard];
  };
  expect(act()).toEqual(['first', 'second', 'context', 'context']);
  controller.unbindElementEvents();
  expect(act()).toEqual(['context', 'context']);
  expect(vent.isSubscribed('load:locale', controller.hear, controller)).toBe(true);
  heard.length = 0;
  controller.destroy(() => void heard.push('done'));
  expect(heard).toEqual(['stopped', 'destroyed', 'done']);
  expect(act()).toEqual([]);
  expect(vent.isSubscribed('load:locale', controller.hear, controller)).toBe(false);
});
