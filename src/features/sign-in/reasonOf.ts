import { Locale } from '#locale/Locale';
import { type ResponseStatus, serviceErrorText } from '#service/transport/answer';

/** The error text for a failed request: the service's message if it sent one, otherwise `fallback`. */
export function reasonOf(status: ResponseStatus, fallback = Locale.Login.PORTAL_SETTINGS_ERROR.MESSAGE): string {
  // code 0 means a network error: there was no response
  return Number(status.errorCode) === 0
    ? Locale.InternetConnectionCheck.discovery
    : serviceErrorText(status) || fallback;
}
