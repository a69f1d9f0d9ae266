/** Moves the focus back to the open message's row in the list. */
export const toRow = (options?: FocusOptions): void =>
  document.querySelector<HTMLElement>('.tile [aria-current="true"]')?.focus(options);
