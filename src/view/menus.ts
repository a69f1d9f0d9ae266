/** A menu is an element of one of these classes, with its button and a `.dropdown` in it. It is open while it is active. */
const menus = ':is(.overflow-btn, .dropdown-button)';

/** The next entry by the place of the one with the focus, which is -1 on the menu's button. */
const steps: Record<string, (place: number, count: number) => number> = {
  ArrowDown: (place, count) => (place + 1) % count,
  ArrowUp: (place, count) => (place > 0 ? place : count) - 1,
  Home: () => 0,
  End: (_place, count) => count - 1,
};

// Every menu of the page is served from here, whoever draws it. Heard before anybody can stop the event.
document.addEventListener('click', onClick, true);
document.addEventListener('focusin', ({ target }) => closeMenus(target), true);
document.addEventListener('keydown', onKey, true);

/** Closes every open menu but the one around `inside`. */
export function closeMenus(inside?: EventTarget | null): void {
  for (const menu of document.querySelectorAll(`${menus}.active`))
    if (!(inside instanceof Node && menu.contains(inside))) turn(menu, false);
}

const buttonOf = (menu: Element) => menu.querySelector<HTMLElement>(':scope > button')!;

function turn(menu: Element, isOpen: boolean): void {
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
  turn(menu, pressed === button && !menu.matches('.active'));
  // a chosen entry goes out of sight, and would take the focus with it
  if (pressed !== button) button.focus();
}

function onKey(event: KeyboardEvent): void {
  if (event.key === 'Escape') closeByKey(event);
  else if (event.key in steps && event.target instanceof Element) move(event, event.target.closest(menus));
}

function closeByKey(event: KeyboardEvent): void {
  const menu = document.querySelector(`${menus}.active`);
  if (!menu) return;
  // the window around the menu stays open
  event.preventDefault();
  event.stopPropagation();
  turn(menu, false);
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
