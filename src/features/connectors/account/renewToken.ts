import { App } from '#app/App';
import type { ProviderName } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import type { RefreshRequest } from '#service/ServiceResource';
import type { OauthTokenRecord } from '../storedTokens';
import { isOutage, send } from './send';

/** After an outage of the service, the token may still be renewed later. */
export type Renewal = 'renewed' | 'refused' | 'outage';

const sessionExpired = '811';

/** Exchanges the record's refresh token at the service, and resolves to the new record. */
export async function renewToken(
  provider: ProviderName,
  record: OauthTokenRecord,
  signal: AbortSignal,
): Promise<OauthTokenRecord | Exclude<Renewal, 'renewed'>> {
  const refreshToken = record.refresh_token;
  if (!refreshToken) return 'refused';
  const exchange = async () => {
    const request = await new Promise<RefreshRequest>((resolve) =>
      vent.pub('refresh:resource', provider, refreshToken, resolve),
    );
    return send<{ AccessToken?: string; RefreshToken?: string }>(request, signal);
  };

  let answer = await exchange();
  // After a long sleep, the session that the exchange needs has expired together with the token.
  if (answer.error && `${answer.responseStatus?.errorCode}` === sessionExpired) {
    const { responseStatus } = answer;
    await new Promise<unknown>((resolve) => {
      signal.addEventListener('abort', resolve, { once: true });
      App.checkSessionExpiredAPI({ responseStatus }, () => resolve(undefined));
    });
    answer = await exchange();
  }
  if (answer.error) return isOutage(answer) ? 'outage' : 'refused';
  if (!answer.AccessToken) return 'refused';
  return { ...record, access_token: answer.AccessToken, refresh_token: answer.RefreshToken || refreshToken };
}
