import { isComposition, ModuleNames, ModuleSubAction, type RouteRecord } from '#app/routing/route';

/** The state that determines what the back button does. */
export interface Place {
  route: RouteRecord;
  last: RouteRecord;
  isMobileSize: boolean;
  /** `history.back()` returns to `last`. */
  canGoBack: boolean;
  /** The tracking sheet covers the item, as it does up to 1024 px. */
  isSheetInFront: boolean;
  /** A file preview is open beside the tracking sheet. */
  isFileBesideSheet: boolean;
  /** The file was opened from its message's tracking sheet. */
  isFileOfSheet: boolean;
}

export type Step = 'close preview' | 'close file' | 'close sheet' | 'open sheet' | 'show item' | 'list' | 'history';

const modulesWithList: unknown[] = [ModuleNames.Messages, ModuleNames.Files, ModuleNames.ESignatures];

/** The steps that the header's back button performs, in order. */
export function wayBack(place: Place): Step[] {
  const { route, last, isMobileSize, isSheetInFront, isFileBesideSheet, isFileOfSheet } = place;
  const isSheet = route.subAction === ModuleSubAction.Trackleaf;
  const toSheet: Step[] = isFileOfSheet ? ['open sheet'] : [];
  if (isMobileSize && isFileBesideSheet)
    return isSheet ? ['close preview', 'close sheet', 'close file', ...toSheet] : ['close preview'];
  // the Timeline opens its items, and their sheets, without a history entry
  if (route.module === ModuleNames.Timeline && !route.action) return [isSheetInFront ? 'show item' : 'list'];
  // a new message's route gained its guid with the sheet, so the history would lead out of the draft
  if (isSheet && (isSheetInFront || isComposition(route))) {
    const isOfLast = place.canGoBack && last.action === route.action && Boolean(route.guid) && last.guid === route.guid;
    return [isOfLast ? 'history' : 'close sheet', ...toSheet];
  }
  return isMobileSize && modulesWithList.includes(route.module) ? ['list'] : ['history'];
}

/** Whether `history.back()` returns to the previous route. Never in a frame, which shares its host's history. */
export function hasHistory(
  { last, isMobileSize }: Pick<Place, 'last' | 'isMobileSize'>,
  length: number,
  isInFrame: boolean,
) {
  const isSheetOfDraft = isMobileSize && isComposition(last) && last.subAction === ModuleSubAction.Trackleaf;
  return length > 1 && Object.keys(last).length > 0 && !isInFrame && !isSheetOfDraft;
}
