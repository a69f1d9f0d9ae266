import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { UIFrameworkController } from './UIFrameworkController';

const place = document.createElement('div');
let controller: UIFrameworkController;
const find = (selector: string) => place.querySelector<HTMLElement>(selector)!;
const isOpen = (selector: string) => [
  find(selector).classList.contains('active'),
  find(`${selector} > button`).ariaExpanded === 'true',
];

beforeEach(() => {
  document.body.append(place);
  controller = new UIFrameworkController();
  controller.setEvent();
  place.innerHTML = `
    <div class="overflow-btn"><button>New</button>
      <ul class="dropdown"><li><button class="entry">Message</button></li><li><button class="disabled">No</button></li></ul>
    </div>
    <div class="dropdown-button"><button>Range</button><ul class="dropdown"><li><button>Day</button></li></ul></div>
    <section class="panel collapsible">
      <h3 class="panel-header"><button aria-expanded="true">Files</button> <button class="info">?</button></h3>
    </section>
    <input type="file"><button class="click-input">Select</button>`;
});

afterEach(() => {
  controller.destroy();
  place.remove();
});

it('opens one menu at a time, until an entry is chosen or the user goes elsewhere', () => {
  find('.overflow-btn > button').click();
  expect(isOpen('.overflow-btn')).toEqual([true, true]);
  find('.overflow-btn .disabled').click();
  expect(isOpen('.overflow-btn')).toEqual([true, true]);
  find('.dropdown-button > button').click();
  expect([isOpen('.overflow-btn'), isOpen('.dropdown-button')]).toEqual([
    [false, false],
    [true, true],
  ]);
  find('.dropdown-button li button').click();
  expect(isOpen('.dropdown-button')).toEqual([false, false]);
  find('.overflow-btn > button').click();
  find('.click-input').focus();
  expect(isOpen('.overflow-btn')).toEqual([false, false]);
});

it('closes the menu on Escape and nothing around it, and gives the focus back', () => {
  find('.overflow-btn > button').click();
  find('.entry').focus();
  const key = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true });
  find('.entry').dispatchEvent(key);
  expect([isOpen('.overflow-btn'), key.defaultPrevented]).toEqual([[false, false], true]);
  expect(document.activeElement).toBe(find('.overflow-btn > button'));
});

it('folds a panel by its header, but not by the other buttons there', () => {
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

it('lets a button choose a file for the field beside it', () => {
  const onClick = vi.fn((event: Event) => event.preventDefault());
  find('input').addEventListener('click', onClick);
  find('.click-input').click();
  expect(onClick).toHaveBeenCalledOnce();
});
