import { App } from '#app/App';
import { ModuleSubAction } from '#app/routing/route';

/** Goes from a file to its tracking sheet, on a screen too narrow for both. */
export function openSheet(): void {
  App.setRoute({ subAction: ModuleSubAction.Trackleaf });
}
