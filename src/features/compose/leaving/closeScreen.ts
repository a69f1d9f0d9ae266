import { App } from '#app/App';
import { Folders, isComposition, type ModuleLetter, type RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import type { ComposeAction } from '#model/messages/ComposeOptions';

/** Whether the route shows one of these built-in folders of its module. */
export function isInFolder({ module, folder }: RouteRecord, ...names: string[]): boolean {
  return names.includes(Folders[module as ModuleLetter]?.byId[folder ?? ''] ?? '');
}

/** Outlook calls the folder "Drafts". */
export const isInDrafts = (route: RouteRecord): boolean => isInFolder(route, 'Draft', 'Drafts');

/** Whether the draft was opened from the trash. */
export const isFromTrash = ({ route, draft }: { route: RouteRecord; draft: { action: ComposeAction } }): boolean =>
  draft.action === 'newDraftMessage' && isInFolder(route, 'Trash');

/** Navigates away from a compose that has ended: to what was shown before, or to the list if that was a compose too. */
export function closeScreen({ isToList = false } = {}): void {
  const { lastRoute } = App.Globals;
  const canReturn = lastRoute?.module && !isComposition(lastRoute);
  vent.pub('clear:content:region');
  if (canReturn && !isToList) App.setRoute(lastRoute, { isItemGone: true });
  else vent.pub('app:clean:route');
}

/**
 * Takes a draft that was sent or deleted off the list. While the route still names the draft, this waits for the next
 * route, because the list would otherwise navigate as well.
 */
export function removeDraftRow(guid: string): void {
  const remove = () => {
    const route = App.Globals.route ?? {};
    const isInTrash = isInFolder(route, 'Trash');
    if (isInDrafts(route) || isInTrash) vent.pub('list:remove:items', [guid]);
    // a new message has got there with its deletion
    if (isInTrash) vent.pub('refresh:module:list', true);
    vent.pub('folder:selector:get:counts');
  };
  if (isSameGuid(App.Globals.route?.guid ?? undefined, guid)) vent.once('app:on:route', remove);
  else remove();
}
