import type { Application } from '#app/App';

/**
 * On a phone the sign-on runs in a frame and ends on another copy of the page. That copy only hands the session to the
 * page around it; tells whether it did.
 */
export function handOverToken(): boolean {
  // a plus sign belongs to the token
  const token = new URLSearchParams(location.search.replaceAll('+', '%2B')).get('t');
  if (!token || window === window.parent) return false;
  try {
    const { idCallback } = (window.parent as unknown as { App: Partial<Application> }).App;
    idCallback?.(token);
    return idCallback !== undefined;
  } catch {
    // the page around is another program, or belongs to somebody else
    return false;
  }
}
