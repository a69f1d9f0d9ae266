import { expect, it, onTestFinished } from 'vitest';
import { userEvent } from 'vitest/browser';
import { startMenus } from '../menus/menus';
import './index.css';

it('shows the tooltip of a menu’s button only while the menu is closed, since that covers a part of it', async () => {
  onTestFinished(startMenus());
  document.body.innerHTML = `
    <div class="overflow-btn">
      <button class="only-icon icon-dot-3" aria-expanded="false"><span>More modules</span></button>
      <ul class="dropdown"><li><button>Settings</button></li></ul>
    </div>`;
  const button = document.querySelector('button')!;
  const isTipShown = () => getComputedStyle(button.firstElementChild!).clipPath === 'none';
  await userEvent.hover(button);
  expect(isTipShown()).toBe(true);
  await userEvent.click(button);
  expect(isTipShown()).toBe(false);
  await userEvent.keyboard('{Escape}');
  expect(isTipShown()).toBe(true);
});
