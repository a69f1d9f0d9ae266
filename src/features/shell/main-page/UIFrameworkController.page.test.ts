import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { UIFrameworkController } from './UIFrameworkController';

const place = document.createElement('div');
let controller: UIFrameworkController;
const find = (selector: string) => place.querySelector<HTMLElement>(selector)!;

beforeEach(() => {
  document.body.append(place);
  controller = new UIFrameworkController();
  controller.setEvent();
  place.innerHTML = `
    <section class="panel collapsible">
      <h3 class="panel-header"><button aria-expanded="true">Files</button> <button class="info">?</button></h3>
    </section>
    <input type="file"><button class="click-input">Select</button>`;
});

afterEach(() => {
  controller.destroy();
  place.remove();
});

it('toggles a panel on a header click, but not on other buttons in the header', () => {
  find('.info').click();
  expect(find('.panel').className).toBe('panel collapsible');
  find('.panel-header').click();
  expect([find('.panel').className, find('.panel-header button').ariaExpanded]).toEqual([
    'panel collapsible collapsed',
    'false',
  ]);
  find('.panel-header button').click();
  expect(find('.panel').className).toBe('panel collapsible');
});

it('forwards a button click to the sibling file input', () => {
  const onClick = vi.fn((event: Event) => event.preventDefault());
  find('input').addEventListener('click', onClick);
  find('.click-input').click();
  expect(onClick).toHaveBeenCalledOnce();
});

it.each([
  [{}, 1],
  [{ ctrlKey: true }, 0],
  [{ metaKey: true }, 0],
])('leaves a link to the browser if a key asks for a new tab: %o', (keys, calls) => {
  const onClick = vi.fn();
  place.innerHTML = '<a href="#m/am/"><b>Inbox</b></a>';
  find('a').addEventListener('click', onClick);
  // the test itself opens no tab
  window.addEventListener('click', (event) => event.preventDefault(), { capture: true, once: true });
  find('b').dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, ...keys }));
  expect(onClick).toHaveBeenCalledTimes(calls);
});
