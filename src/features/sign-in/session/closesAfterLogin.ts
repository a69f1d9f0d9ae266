import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';

/** Whether the browser extension opened this window only for sign-in. */
export function closesAfterLogin(): boolean {
  const action = QueryString.get('action');
  return (
    App.mode === 'chrome' && (action === 'close' || (action === 'login' && QueryString.get('afterLogin') === 'close'))
  );
}
