import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { Portal } from '#app/platform/Portal';
import { preferencesSaved } from '#app/preferences/preferences';

/** Closes the window if the browser extension opened it only for sign-in. */
export async function closeAfterLogin(): Promise<void> {
  const action = QueryString.get('action');
  const isWanted = action === 'close' || (action === 'login' && QueryString.get('afterLogin') === 'close');
  if (App.mode !== 'chrome' || !isWanted) return;
  // credentials are encrypted before they are stored, and closing earlier would lose them
  await preferencesSaved();
  Portal.close();
}
