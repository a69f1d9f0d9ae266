/** Collapses a panel below a tile and returns the focus to the button that expanded it. */
export function foldUp(event: Event, button: string, onClose: () => void): void {
  const tile = (event.currentTarget as HTMLElement).closest('.tile');
  onClose();
  tile?.querySelector<HTMLElement>(button)?.focus();
}
