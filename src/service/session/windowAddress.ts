import { App } from '#app/App';
import { currentSessionToken } from './storedSession';

/**
 * The address of another window of ours, which goes on with this page's session and keeps it to itself. A host's frame
 * shares no storage with the window, but the browser's tabs do, where another user may be signed in.
 */
export function windowAddress(route: string, query: Record<string, string> = {}): string {
  const { penCode, keepLoggedIn } = App.getPref();
  const t = currentSessionToken();
  const session = t && { t, shared: keepLoggedIn ? 'kept' : 'once' };
  return `${location.origin}/${penCode}?${new URLSearchParams({ ...query, ...session })}#${route}`;
}
