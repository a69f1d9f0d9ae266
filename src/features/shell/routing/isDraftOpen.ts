import { App } from '#app/App';
import '#app/Globals';
import { ModuleNames } from '#app/routing/route';
import { isComposition } from './routes';

declare module '#app/App' {
  interface Application {
    /**
     * False while a composition is open whose draft is not settled: no other route opens then. The screen that composes
     * sets false when it starts, and true once the draft is saved or dropped.
     */
    composePopupCheck?: boolean;
  }
}

/** Whether leaving the route would lose what somebody writes. Campaigns look after their own drafts. */
export function isDraftOpen(): boolean {
  const { route } = App.Globals;
  const isWriting = route !== null && isComposition(route) && route.module !== ModuleNames.Campaigns;
  return isWriting && App.composePopupCheck === false;
}
