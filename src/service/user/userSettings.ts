import type { UserSettings } from '#app/portal/portalSettings';
import { Service } from '#app/portal/Service';
import { setAnswer } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { isSameAddress } from '#base/isSameAddress';
import { ownAddress } from '../session/storedSession';
import type { Answer } from '../transport/answer';
import { type Echo, MessagingAPI } from '../transport/MessagingAPI';
import { type OperationEvents, operation, service } from '../transport/operation';
import { storedAnswer } from '../transport/storedAnswer';

declare module '../transport/storedAnswer' {
  interface StoredAnswers {
    usersettings: UserSettings;
  }
}

const day = 86_400_000;

/** The signed-in user's settings, shared across the app. Undefined until they are first loaded. */
export const Data: { settings?: UserSettings | undefined } = {};

/** Clears the user's settings from memory and from the cache. */
export function cleanUserSettings(): void {
  Data.settings = undefined;
  setAnswer('usersettings');
}

const storedSettings = () =>
  storedAnswer('usersettings', {
    lifetime: day,
    fits: ({ emailAddress }) => isSameAddress(emailAddress, ownAddress()),
  });

/** The newest settings in this browser. Another tab may have changed them since this one read them. */
export const newestSettings = (): UserSettings | undefined => storedSettings().read() ?? Data.settings;

/** For each settings request in flight, the values saved since it was sent. They are newer than its response. */
const savedDuringRequests = new Set<UserSettings>();

/** Merges values that the service has accepted into every copy of the user's settings. */
export function keepSavedSettings(values: UserSettings): void {
  for (const saved of savedDuringRequests) Object.assign(saved, values);
  Data.settings = { ...Data.settings, ...values };
  storedSettings().write({ ...newestSettings(), ...values });
  Service.setData('usersettings', Data.settings);
}

const forgetKey = () => MessagingAPI.setAuthToken('');

/** Operations on the user's settings and the "stay signed in" key. */
const userOperations = {
  getUserSettings: operation<UserSettings>()('api:get:user:settings', () => ({ path: '/user/settings', json: {} })),
  getNewAuthenticationToken: operation<{ authenticationToken: string }>()(
    'api:get:new:authentication:token',
    () => ({ path: '/user/authenticationtoken', json: {} }),
    { keep: ({ authenticationToken }) => MessagingAPI.setAuthToken(authenticationToken) },
  ),
  getNewTAuthenticationToken: operation<{ authenticationToken: string }>()(
    'api:get:new:t:authentication:token',
    () => ({ path: '/user/authenticationtoken', json: {} }),
  ),
  expireAuthenticationToken: operation<object>()(
    'api:expire:auth:token',
    () => ({
      method: 'DELETE',
      path: '/user/authenticationtoken',
      json: { authenticationToken: MessagingAPI.authToken },
    }),
    { keep: forgetKey },
  ),
  expireAuthenticationTokens: operation<object>()(
    'api:expire:auth:tokens',
    () => ({ method: 'DELETE', path: '/user/authenticationtokens', json: {} }),
    { keep: forgetKey },
  ),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof userOperations> {
    /** Published for every settings response, including a cached one. */
    'get:user:settings:complete': [answer: Answer<UserSettings>, request: Echo];
    'api:clean:user:settings': [];
  }
}

export const userSettings = service(userOperations, (plain) => ({
  getUserSettings(callback) {
    const stored = storedSettings();
    const known = stored.read();
    const savedMeanwhile: UserSettings = {};
    savedDuringRequests.add(savedMeanwhile);
    const call = plain.getUserSettings((answer, request) => {
      savedDuringRequests.delete(savedMeanwhile);
      if (!answer.responseStatus) {
        Data.settings = Object.assign(answer, savedMeanwhile);
        stored.write(answer);
      }
      if (!known) callback?.(answer, request);
      vent.pub('get:user:settings:complete', answer, request);
    });
    if (known) {
      Data.settings = known;
      callback?.(known, { isCached: true });
      vent.pub('get:user:settings:complete', known, { isCached: true });
    }
    return call;
  },
}));

/** Handles "api:clean:user:settings". Returns a function that unsubscribes. */
export function startUserSettings(): () => void {
  vent.on('api:clean:user:settings', cleanUserSettings);
  return () => vent.off('api:clean:user:settings', cleanUserSettings);
}
