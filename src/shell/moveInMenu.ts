/** The next entry by the place of the one with the focus, which is -1 on the menu's button. */
const steps: Record<string, (place: number, count: number) => number> = {
  ArrowDown: (place, count) => (place + 1) % count,
  ArrowUp: (place, count) => (place > 0 ? place : count) - 1,
  Home: () => 0,
  End: (_place, count) => count - 1,
};

/** Moves the focus through a menu by the arrow keys, which also open it. Listen with it on the element around both. */
export function moveInMenu(event: KeyboardEvent): void {
  const menu = event.currentTarget as HTMLElement;
  const isOpen = menu.classList.contains('active');
  const step = steps[event.key];
  if (!step || !(isOpen || event.key.startsWith('Arrow'))) return;
  event.preventDefault();
  if (!isOpen) menu.querySelector<HTMLElement>(':scope > button')?.click();
  const entries = [...menu.querySelectorAll<HTMLElement>('.dropdown > li > :is(a, button)')];
  entries[step(entries.indexOf(document.activeElement as HTMLElement), entries.length)]?.focus();
}
