import { provide } from '#app/App';
import { vent } from '#base/bus';
import { closeMenus } from '#view/menus/menus';

declare module '#app/App' {
  interface Application {
    uiFrameworkController: UIFrameworkController;
  }
}

/**
 * Page-wide click handling: closes menus, toggles collapsible panels, forwards `.click-input` clicks to an input, and
 * lets links open in a new tab.
 */
export class UIFrameworkController {
  private bindings: AbortController | undefined;

  constructor() {
    vent.on('click:body', ({ target }) => closeMenus(target), this);
    this.setEvent();
    provide({ uiFrameworkController: this });
  }

  /** Safe to call repeatedly: it replaces the previous listener. */
  setEvent(): void {
    this.bindings?.abort();
    this.bindings = new AbortController();
    // capture phase, so that stopPropagation() cannot block it
    document.addEventListener('click', onClick, { capture: true, signal: this.bindings.signal });
  }

  destroy(): void {
    vent.destroy(this);
    this.bindings?.abort();
  }
}

function onClick(event: MouseEvent): void {
  const { target, ctrlKey, metaKey, shiftKey } = event;
  if (!(target instanceof Element)) return;
  if ((ctrlKey || metaKey || shiftKey) && target.closest('a[href^="#"]')) {
    // the browser opens the link in a new tab or window, and this page must not follow it too
    event.stopPropagation();
    return;
  }
  foldPanel(target);
  const field = target.closest('.click-input:not(.disabled)')?.parentElement;
  for (const input of field?.querySelectorAll<HTMLInputElement>(':scope > input') ?? []) input.click();
}

function foldPanel(target: Element): void {
  const header = target.closest('.panel.collapsible .panel-header');
  // the sheet keeps the folds of its panels in its own state
  if (!header || header.closest('.DOZ-Trackleaf')) return;
  const toggle = header.querySelector(':scope > button');
  const pressed = target.closest('a, button, input, label');
  // ignore clicks on other controls in the header
  if (pressed && pressed !== toggle && header.contains(pressed)) return;
  const isFolded = header.closest('.panel')!.classList.toggle('collapsed');
  toggle?.setAttribute('aria-expanded', `${!isFolded}`);
}
