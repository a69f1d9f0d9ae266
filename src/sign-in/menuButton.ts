import { html, type TemplateResult } from 'lit-html';

interface MenuButton {
  label: string;
  /** Class names of the button. */
  look: string;
  /** What the menu holds, each in its `li`. */
  rows: TemplateResult[];
  /** Asked when the menu is about to open. */
  mayOpen?(): boolean;
}

const menuAround = ({ currentTarget }: Event) => (currentTarget as Element).closest('.dropdown-button')!;

function turn(menu: Element, isOpen: boolean): void {
  menu.classList.toggle('active', isOpen);
  menu.querySelector('button')!.ariaExpanded = String(isOpen);
}

function closeWhenLeft(event: FocusEvent): void {
  const menu = menuAround(event);
  if (!menu.contains(event.relatedTarget as Node | null)) turn(menu, false);
}

function closeOnEscape(event: KeyboardEvent): void {
  if (event.key !== 'Escape') return;
  const menu = menuAround(event);
  turn(menu, false);
  menu.querySelector('button')!.focus();
}

/** A button with a menu over it. The element knows whether the menu is open, however often the page is drawn. */
export function menuButton({ label, look, rows, mayOpen = () => true }: MenuButton): TemplateResult {
  const onClick = (event: Event) => {
    const menu = menuAround(event);
    turn(menu, !menu.classList.contains('active') && mayOpen());
  };
  return html`
    <div class="dropdown-button" @focusout=${closeWhenLeft} @keydown=${closeOnEscape}>
      <button type="button" class=${look} aria-expanded="false" @click=${onClick}>${label}</button>
      <ul class="dropdown up" @click=${(event: Event) => turn(menuAround(event), false)}>${rows}</ul>
    </div>`;
}
