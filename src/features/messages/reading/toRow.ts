/** Gives the focus back to the row of the open message, where the next one is near. */
export const toRow = (options?: FocusOptions): void =>
  document.querySelector<HTMLElement>('.tile [aria-current="true"]')?.focus(options);
