/** Whether an element is displayed. `checkVisibility` is missing before Safari 17.4. */
export const isVisible = (element: Element): boolean => element.getClientRects().length > 0;
