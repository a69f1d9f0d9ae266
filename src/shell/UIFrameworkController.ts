import { provide } from '../app/App';
import { vent } from '../base/bus';
import type {} from '../list/events';

declare module '../app/App' {
  interface Application {
    uiFrameworkController: UIFrameworkController;
  }
}

const menus = ':is(.overflow-btn, .dropdown-button)';
const openMenu = `${menus}.active`;

/**
 * What marked elements do wherever they stand, also on the sign-in page: panels fold, menus open and close, and a button
 * chooses a file for the input beside it.
 */
export class UIFrameworkController {
  private bindings: AbortController | undefined;

  constructor() {
    vent.on('click:body', ({ target }) => closeMenus(target), this);
    this.setEvent();
    provide({ uiFrameworkController: this });
  }

  /** May be called again; everything is bound once. */
  setEvent(): void {
    this.bindings?.abort();
    this.bindings = new AbortController();
    // heard before anybody can stop the event
    const options = { capture: true, signal: this.bindings.signal };
    document.addEventListener('click', onClick, options);
    document.addEventListener('focusin', ({ target }) => closeMenus(target), options);
    document.addEventListener('keydown', onKey, options);
  }

  destroy(): void {
    vent.destroy(this);
    this.bindings?.abort();
  }
}

/** Closes every open menu but the one around `inside`. */
export function closeMenus(inside?: EventTarget | null): void {
  for (const menu of document.querySelectorAll<HTMLElement>(openMenu))
    if (!(inside instanceof Node && menu.contains(inside))) toggleMenu(menu);
}

function toggleMenu(menu: HTMLElement): void {
  const isOpen = menu.classList.toggle('active');
  menu.querySelector(':scope > button')?.setAttribute('aria-expanded', `${isOpen}`);
}

function onClick({ target }: Event): void {
  if (!(target instanceof Element)) return;
  closeMenus(target);
  foldPanel(target);
  const button = target.closest<HTMLElement>('a, button');
  if (!button || button.matches('.disabled')) return;
  // its own button opens and closes a menu, and a chosen entry closes it
  const menu = button.closest<HTMLElement>(menus);
  if (menu) toggleMenu(menu);
  if (button.matches('.click-input'))
    for (const input of button.parentElement!.querySelectorAll<HTMLInputElement>(':scope > input')) input.click();
}

function foldPanel(target: Element): void {
  const header = target.closest('.panel.collapsible .panel-header');
  if (!header) return;
  const toggle = header.querySelector(':scope > button');
  const pressed = target.closest('a, button, input, label');
  // the header may hold buttons that do something else
  if (pressed && pressed !== toggle && header.contains(pressed)) return;
  const isFolded = header.closest('.panel')!.classList.toggle('collapsed');
  toggle?.setAttribute('aria-expanded', `${!isFolded}`);
}

function onKey(event: KeyboardEvent): void {
  const menu = event.key === 'Escape' && document.querySelector<HTMLElement>(openMenu);
  if (!menu) return;
  // the window around the menu stays open
  event.preventDefault();
  event.stopPropagation();
  closeMenus();
  menu.querySelector<HTMLElement>(':scope > button')?.focus();
}
