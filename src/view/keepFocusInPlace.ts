/** As a button's "mousedown" listener: the text keeps its focus and selection, and a phone keeps its keyboard open. */
export const keepFocusInPlace = (event: Event): void => event.preventDefault();
