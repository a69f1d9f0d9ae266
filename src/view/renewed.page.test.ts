import { html, nothing, render } from 'lit-html';
import { AsyncDirective, directive } from 'lit-html/async-directive.js';
import { expect, it, vi } from 'vitest';
import { renewed } from './renewed';

it('renders into new elements when the key changes, and disconnects the directives of the old ones', () => {
  const disconnected = vi.fn();
  class Subscription extends AsyncDirective {
    protected override disconnected = disconnected;
    render = () => nothing;
  }
  const subscription = directive(Subscription);
  const root = document.createElement('div');
  const show = (key: number) => {
    render(html`${renewed(key, html`<p ${subscription()}></p>`)}`, root);
    return { element: root.querySelector('p'), size: root.childNodes.length, calls: disconnected.mock.calls.length };
  };
  const first = show(1);
  expect(show(1)).toEqual(first);
  const second = show(2);
  expect(second.element).not.toBe(first.element);
  expect([second.size, second.calls]).toEqual([first.size, 1]);
});
