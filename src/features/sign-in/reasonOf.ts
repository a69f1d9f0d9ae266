import { Locale } from '#locale/Locale';
import { type ResponseStatus, wordsOf } from '#service/transport/answer';

/** Why something was not done, in the service's own words where it has said anything. */
export function reasonOf(status: ResponseStatus, unsaid = Locale.Login.PORTAL_SETTINGS_ERROR.MESSAGE): string {
  // a zero comes from the browser: there was no answer
  return Number(status.errorCode) === 0 ? Locale.InternetConnectionCheck.discovery : wordsOf(status) || unsaid;
}
