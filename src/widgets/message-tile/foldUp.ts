/** Folds up what stands under a tile. The focus goes back to the button that unfolded it. */
export function foldUp(event: Event, button: string, onClose: () => void): void {
  const tile = (event.currentTarget as HTMLElement).closest('.tile');
  onClose();
  tile?.querySelector<HTMLElement>(button)?.focus();
}
