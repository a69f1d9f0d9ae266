import { App } from '#app/App';
import { atMost } from '#base/atMost';
import { endAdministration } from '../portal/administration';
import { ServiceAPI } from '../portal/ServiceAPI';
import { codeOf, SESSION_EXPIRED } from '../transport/answer';
import { ask } from '../transport/ask';
import { MessagingAPI } from '../transport/MessagingAPI';
import { userSettings } from '../user/userSettings';
import { othersLeft } from './presence';
import { session } from './session';
import { currentSessionToken, storedSession } from './storedSession';

/** Milliseconds that a sign-out waits for the service. */
export const longestSignOut = 5000;

/**
 * Has the service end the user's session and "keep me logged in" keys. `endLocally` removes them from the browser first,
 * so that closing the tab meanwhile still signs out.
 */
export async function endAtService(endLocally: () => void): Promise<void> {
  const ownToken = App.sessionToken;
  const token = currentSessionToken() ?? '';
  const { authKey, lentKeys } = storedSession();
  const keys = new Set(lentKeys?.split(' ')).add(authKey || MessagingAPI.authToken);
  endLocally();

  const signOut = async () => {
    MessagingAPI.setSessionToken(token);
    await othersLeft();
    for (const key of keys) await endKey(key);
    await ask(ServiceAPI.logout);
    // another tab has renewed the session since this page opened its own
    if (!ownToken || ownToken === token) return;
    MessagingAPI.setSessionToken(ownToken);
    await ask(ServiceAPI.logout);
  };
  await atMost(longestSignOut, Promise.all([signOut(), endAdministration()]));
  MessagingAPI.clearTokens();
}

/** This takes a valid session. If the last one has expired, the key itself opens another. */
async function endKey(key: string): Promise<void> {
  MessagingAPI.setAuthToken(key);
  const answer = await ask(userSettings.expireAuthenticationToken);
  if (!key || !answer.responseStatus || codeOf(answer) !== SESSION_EXPIRED) return;
  const { responseStatus } = await ask(session.authenticate);
  if (!responseStatus) await ask(userSettings.expireAuthenticationToken);
}
