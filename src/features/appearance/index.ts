import { setSavedFont } from '#widgets/font-size/fontSize';

/** Applies the user's text size. */
export function startAppearance(): void {
  setSavedFont();
}
