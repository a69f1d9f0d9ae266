import type { Application } from '#app/App';

/**
 * On phones, single sign-on runs in a frame and redirects to a second instance of this page. That instance only passes
 * the session token, or the outcome of a re-authentication, to its parent. Returns whether it did.
 */
export function handOverToken(): boolean {
  // A "+" in the token is literal, not an encoded space.
  const query = new URLSearchParams(location.search.replaceAll('+', '%2B'));
  const token = query.get('t');
  if (!(token || query.has('State')) || window === window.parent) return false;
  try {
    const { idCallback, reauthCallback } = (window.parent as unknown as { App: Partial<Application> }).App;
    const callback = token ? idCallback : reauthCallback;
    callback?.(token || location.search);
    return callback !== undefined;
  } catch {
    // The parent is a different application or is cross-origin.
    return false;
  }
}
