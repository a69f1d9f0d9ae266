import { App } from '#app/App';

/** The phone app's keyboard plugin. Browsers have an unrelated class of the same name. */
const page = globalThis as { Keyboard?: { shrinkView?(isOn: boolean): void } };

/** In the iOS app, makes the page shrink while the keyboard is open, so that the toolbar stays on screen. */
export function shrinkViewForKeyboard(isOn: boolean): void {
  if (App.platformInfo.isMobileApp && App.platformInfo.isIOS) page.Keyboard?.shrinkView?.(isOn);
}
