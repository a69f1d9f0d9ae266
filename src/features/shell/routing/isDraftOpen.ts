import { App } from '#app/App';
import { isComposition, ModuleNames } from '#app/routing/route';

declare module '#app/App' {
  interface Application {
    /**
     * Route changes are blocked while this is false. The compose screen sets it to false when it opens, and to true
     * once the draft is saved or discarded.
     */
    composePopupCheck?: boolean;
  }
}

/** Whether leaving the route would lose an unsaved draft. Campaigns handle their own drafts. */
export function isDraftOpen(): boolean {
  const { route } = App.Globals;
  const isWriting = route !== null && isComposition(route) && route.module !== ModuleNames.Campaigns;
  return isWriting && App.composePopupCheck === false;
}
