export const visibleElements = (selector: string): HTMLElement[] =>
  [...document.querySelectorAll<HTMLElement>(selector)].filter((element) => element.getClientRects().length > 0);

/** Clicks the first match, also inside a closed menu. Does nothing without one. */
export const press = (selector: string): void => document.querySelector<HTMLElement>(selector)?.click();

export function fillIn(field: HTMLElement, value: string): void {
  (field as HTMLInputElement).value = value;
  field.dispatchEvent(new Event('input', { bubbles: true }));
}
