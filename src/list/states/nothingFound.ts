import { App } from '#app/App';
import { Folders, type ModuleLetter } from '#app/routing/route';
import { fill } from '#base/html/markup';
import { StringUtils } from '#base/StringUtils';
import { Locale } from '#locale/Locale';
import { currentFolder } from '../loading/folderFilter';

/** Whether the keyword is an address on a portal that hides them. Any results would reveal who owns it. */
export const isHiddenAddress = (keyword: string): boolean =>
  App.portalPermissionsManager.isHideEmailEnabled && StringUtils.isEmail(keyword);

/** Why a search has no results, and what to try instead. */
export function nothingFound(keyword: string): { title: string; hint: string } {
  const { Default, HiddenAddress, Hint, HintWithoutAddress, OneFolder } = Locale.Lists.NO_SEARCH_RECORDS_FOUND;
  const hint = App.portalPermissionsManager.isHideEmailEnabled ? HintWithoutAddress : Hint;
  if (isHiddenAddress(keyword)) return { title: HiddenAddress, hint };
  const folder = Folders[App.Globals.route?.module as ModuleLetter]?.byId[currentFolder()];
  const title = fill(Default, { '{1}': keyword });
  return { title, hint: folder && folder !== 'All' ? `${OneFolder} ${hint}` : hint };
}
