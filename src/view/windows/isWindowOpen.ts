export const isWindowOpen = (): boolean => document.querySelector('dialog[open]') !== null;
