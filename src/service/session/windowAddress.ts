import { App } from '#app/App';
import { currentSessionToken, storedSession } from './storedSession';

/**
 * The address of another window of ours, which goes on with this page's session and keeps it to itself. A host's frame
 * shares no storage with the window, but the browser's tabs do, where another user may be signed in.
 *
 * With "keep me logged in", the window gets the key too, so that it outlasts the session's expiry. It gets no key of its
 * own, which a sign-out here could not end. The fragment hides the key from web servers.
 */
export function windowAddress(route: string, query: Record<string, string> = {}): string {
  const { penCode, keepLoggedIn } = App.getPref();
  const t = currentSessionToken();
  const { authKey, lentKeys } = storedSession();
  const key = t && keepLoggedIn && authKey;
  if (key) App.setPref({ lentKeys: [...new Set(lentKeys?.split(' ')).add(key)].join(' ') });
  const search = new URLSearchParams({ ...query, ...(t && { t, shared: 'once' }) });
  return `${location.origin}/${penCode}?${search}#${route}${key ? `?${new URLSearchParams({ key })}` : ''}`;
}
