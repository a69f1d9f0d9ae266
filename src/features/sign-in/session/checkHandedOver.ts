import type { UserSettings } from '#app/portal/portalSettings';
import { isStoredUser } from '#service/session/storedSession';
import type { Answer, ResponseStatus } from '#service/transport/answer';
import { MessagingAPI } from '#service/transport/MessagingAPI';

/** The codes with which the service rejects a session, as opposed to failing to check it. */
const rejections = ['800', '803', '810', '811', '907', '401', '403'];

/**
 * Asks the service whose session a link has handed over, and compares that with the owner of the stored credentials.
 * Resolves to the error if that can't be found out, and to undefined if the portal is unavailable.
 */
export async function checkHandedOver(
  token: string,
): Promise<'same user' | 'other user' | 'rejected' | ResponseStatus | undefined> {
  // sent directly, so that the response is neither read from the cache nor taken for the signed-in user's
  const request = MessagingAPI.request({ path: '/user/settings', json: {}, headers: { 'X-vp-session-token': token } });
  const answer = (await request.answer) as Answer<UserSettings> | undefined;
  if (!answer) return undefined;
  const { responseStatus } = answer;
  if (responseStatus) return rejections.includes(`${responseStatus.errorCode}`) ? 'rejected' : responseStatus;
  return isStoredUser(answer.emailAddress ?? '') ? 'same user' : 'other user';
}
