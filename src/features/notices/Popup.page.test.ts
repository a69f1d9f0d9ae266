import { html } from 'lit-html';
import { afterEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { Popup } from './Popup';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it.each([
  ['on Android with the keyboard open', { isMobile: true, isLinux: true }, 300, 1],
  ['on Android without a keyboard', { isMobile: true, isLinux: true }, 0, 0],
  ['on a Linux desktop', { isMobile: false, isLinux: true }, 300, 0],
])(
  'scrolls a tapped field into view only where a keyboard can hide it: %s',
  (_, platformInfo, keyboardHeight, scrolls) => {
    vi.useFakeTimers();
    Object.assign(App, { platformInfo });
    const popup = new Popup({ message: html`<textarea></textarea>`, buttons: [] });
    popup.show();
    const field = popup.root.querySelector('textarea')!;
    const scroll = vi.spyOn(field, 'scrollIntoView');
    field.click();
    vi.stubGlobal('innerHeight', window.innerHeight - keyboardHeight);
    vi.advanceTimersByTime(300);
    expect(scroll).toHaveBeenCalledTimes(scrolls);
    popup.destroy();
  },
);
