import { Locale } from '#locale/Locale';
import { type Failure, serviceErrorText } from '#service/transport/answer';
import type { Notices } from '#view/onRefusal';
import { onAnyClose } from '#view/windows/onAnyClose';

/**
 * Why a signature or a decline was refused. `onSignedBefore` runs once the user has read that they had signed already.
 */
export function signingNotices(answer: Failure, onSignedBefore: () => void): Notices {
  const { ESIGNATURE_ERROR_TITLE: title, ERROR_MSG, DEADLINE_SEND_PASS } = Locale.ESIGNATURE;
  const { FAIL_TITLE, FAIL_CONTENT } = Locale.Reauth.SIGN_PASSWORD_ENTRY;
  return {
    1091: { title, text: ERROR_MSG.INACTIVE },
    1092: { title, text: ERROR_MSG.SIGNED, ...onAnyClose(onSignedBefore) },
    1093: { title, text: ERROR_MSG.INCORRECT },
    1094: { title, text: ERROR_MSG.NOT_ALLOW },
    800: { title: DEADLINE_SEND_PASS.TITLE, text: DEADLINE_SEND_PASS.CONTENT },
    907: { title: FAIL_TITLE, text: FAIL_CONTENT },
    others: { title, text: serviceErrorText(answer.responseStatus) || Locale.Login.PORTAL_SETTINGS_ERROR.MESSAGE },
  };
}
