// What the window offers in each host and on each device.
import { App } from '#app/App';
import { ModuleSubAction } from '#app/routing/route';
import type { PreviewRequest } from '#model/files/PreviewRequest';

export const isTouchPlatform = (): boolean =>
  App.mode === 'mobile' || document.body.classList.contains('mobile-platform');

/** Phones zoom by pinching. Safari on iOS keeps that gesture for the whole page, so it gets the selector too. */
export const hasZoomSelector = (): boolean => App.mode !== 'mobile' && (!isTouchPlatform() || App.platformInfo.isIOS);

/** In single mode there is nothing to return to, except from a design that was opened over a draft. */
export function hasCloseButtons({ isSingleMode, isDesignMode }: PreviewRequest): boolean {
  if (!isSingleMode && !App.singleMode.enabled) return true;
  return Boolean(isDesignMode) && App.Globals.route?.subAction !== ModuleSubAction.ESignatureDesign;
}
