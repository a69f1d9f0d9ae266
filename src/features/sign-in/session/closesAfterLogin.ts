import { App } from '#app/App';
import '#app/platform/Portal';
import { QueryString } from '#app/launch/QueryString';

/** A browser extension may open the program only to sign the user in. */
export function closesAfterLogin(): boolean {
  const action = QueryString.get('action');
  return (
    App.mode === 'chrome' && (action === 'close' || (action === 'login' && QueryString.get('afterLogin') === 'close'))
  );
}
