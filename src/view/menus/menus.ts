import { isForInputMethod } from '#base/composition';

/** A menu contains a button and a `.dropdown`, and has the class `active` while open. */
const menus = ':is(.overflow-btn, .dropdown-button)';

/** The next item's index for each key, given the focused index (-1 on the menu's button). */
const steps: Record<string, (index: number, count: number) => number> = {
  ArrowDown: (index, count) => (index + 1) % count,
  ArrowUp: (index, count) => (index > 0 ? index : count) - 1,
  Home: () => 0,
  End: (_index, count) => count - 1,
};

/** Handles mouse and keyboard for every menu of the page. Returns a function that stops it. */
export function startMenus(): () => void {
  const listeners = new AbortController();
  // Capture phase, so that no other handler can stop the event first.
  const options = { capture: true, signal: listeners.signal };
  document.addEventListener('click', onClick, options);
  document.addEventListener('focusin', ({ target }) => closeMenus(target), options);
  document.addEventListener('keydown', onKey, options);
  return () => listeners.abort();
}

/** Closes every open menu except the one containing `inside`. */
export function closeMenus(inside?: EventTarget | null): void {
  for (const menu of document.querySelectorAll(`${menus}.active`))
    if (!(inside instanceof Node && menu.contains(inside))) setOpen(menu, false);
}

const buttonOf = (menu: Element) => menu.querySelector<HTMLElement>(':scope > button')!;

function setOpen(menu: Element, isOpen: boolean): void {
  menu.classList.toggle('active', isOpen);
  buttonOf(menu).ariaExpanded = `${isOpen}`;
}

function onClick({ target }: Event): void {
  if (!(target instanceof Element)) return;
  closeMenus(target);
  const pressed = target.closest('a, button');
  const menu = pressed?.closest(menus);
  if (!menu || pressed!.matches('.disabled')) return;
  const button = buttonOf(menu);
  setOpen(menu, pressed === button && !menu.matches('.active'));
  // The chosen item is now hidden and would lose focus.
  if (pressed !== button) button.focus();
}

function onKey(event: KeyboardEvent): void {
  if (isForInputMethod(event)) return;
  if (event.key === 'Escape') closeByKey(event);
  else if (event.key in steps && event.target instanceof Element) move(event, event.target.closest(menus));
}

function closeByKey(event: KeyboardEvent): void {
  const menu = document.querySelector(`${menus}.active`);
  if (!menu) return;
  // Keeps an enclosing dialog open.
  event.preventDefault();
  event.stopPropagation();
  setOpen(menu, false);
  buttonOf(menu).focus();
}

/** The arrow keys also open the menu. */
function move(event: KeyboardEvent, menu: Element | null): void {
  if (!menu || !(menu.matches('.active') || event.key.startsWith('Arrow'))) return;
  event.preventDefault();
  if (!menu.matches('.active')) buttonOf(menu).click();
  const entries = [...menu.querySelectorAll<HTMLElement>('.dropdown li > :is(a, button:enabled)')];
  entries[steps[event.key]!(entries.indexOf(document.activeElement as HTMLElement), entries.length)]?.focus();
}
