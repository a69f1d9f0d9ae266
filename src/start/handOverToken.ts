import type { Application } from '#app/App';

/**
 * On phones, single sign-on runs in a frame and redirects to a second instance of this page. That instance only passes
 * the session token to its parent. Returns whether it did.
 */
export function handOverToken(): boolean {
  // A "+" in the token is literal, not an encoded space.
  const token = new URLSearchParams(location.search.replaceAll('+', '%2B')).get('t');
  if (!token || window === window.parent) return false;
  try {
    const { idCallback } = (window.parent as unknown as { App: Partial<Application> }).App;
    idCallback?.(token);
    return idCallback !== undefined;
  } catch {
    // The parent is a different application or is cross-origin.
    return false;
  }
}
