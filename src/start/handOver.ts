import type { Application } from '#app/App';

/**
 * Where the application cannot be left, the identity provider runs in a frame and redirects to a second instance of this
 * page. That instance only passes the session token, or whatever else the provider returns, to its parent. Returns
 * whether it did.
 */
export function handOver(): boolean {
  if (window === window.parent) return false;
  // A "+" in the token is literal, not an encoded space.
  const token = new URLSearchParams(location.search.replaceAll('+', '%2B')).get('t');
  try {
    const { idCallback, returnCallback } = (window.parent as unknown as { App: Partial<Application> }).App;
    if (token && idCallback) idCallback(token);
    else if (returnCallback) returnCallback(location.search);
    else return false;
    return true;
  } catch {
    // The parent is a different application or is cross-origin.
    return false;
  }
}
