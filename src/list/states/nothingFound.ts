import { App } from '#app/App';
import { fill } from '#base/html/markup';
import { StringUtils } from '#base/StringUtils';
import { Locale } from '#locale/Locale';

/** Whether the keyword is an address on a portal that hides them. Any results would reveal who owns it. */
export const isHiddenAddress = (keyword: string): boolean =>
  App.portalPermissionsManager.isHideEmailEnabled && StringUtils.isEmail(keyword);

/** Why a search has no results, and what to try instead. */
export function nothingFound(keyword: string): { title: string; hint: string } {
  const { Default, HiddenAddress, Hint, HintWithoutAddress } = Locale.Lists.NO_SEARCH_RECORDS_FOUND;
  return {
    title: isHiddenAddress(keyword) ? HiddenAddress : fill(Default, { '{1}': keyword }),
    hint: App.portalPermissionsManager.isHideEmailEnabled ? HintWithoutAddress : Hint,
  };
}
