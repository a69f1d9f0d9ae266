import { expect, it } from 'vitest';
import { vent } from '#base/bus';
import { InfiniteScroll } from './InfiniteScroll';

it('begins the label list at its top, however far the rows were scrolled', () => {
  const container = document.body.appendChild(document.createElement('div'));
  container.style.cssText = 'height: 100px; overflow: auto';
  container.innerHTML = '<div style="height: 2000px"></div>';
  const scroll = new InfiniteScroll(container);
  container.scrollTop = 900;
  vent.pub('toggle:label:list', true);
  expect(container.scrollTop).toBe(0);
  scroll.destroy();
  container.remove();
});
