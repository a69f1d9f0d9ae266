import { App } from '#app/App';

/** The main page stays laid out beneath the container, so it keeps its scroll positions. */
function setShown(isShown: boolean): void {
  document.getElementById('design-view-container')?.classList.toggle('hide', !isShown);
  for (const part of App.Globals.mainPageContent ?? []) part.inert = isShown;
}

export const showFullScreenContainer = (): void => setShown(true);
export const hideFullScreenContainer = (): void => setShown(false);
