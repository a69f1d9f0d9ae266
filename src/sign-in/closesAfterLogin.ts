import { App } from '../app/App';
import '../app/Portal';
import { QueryString } from '../app/QueryString';

/** A browser extension may open the program only to sign the user in. */
export function closesAfterLogin(): boolean {
  const action = QueryString.get('action');
  return (
    App.mode === 'chrome' && (action === 'close' || (action === 'login' && QueryString.get('afterLogin') === 'close'))
  );
}
