import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { type Failure, wordsOf } from '#service/transport/answer';
import { onRefusal } from '#view/onRefusal';
import { onAnyClose } from '#view/windows/onAnyClose';

interface Continuations {
  /** Runs once an expired session has been renewed, unless the document's window has closed. */
  retry(): void;
  /** The signal of that window. The user learns of a refusal in any case: they may believe that they have signed. */
  signal?: AbortSignal;
  /** Runs once the user has read that they had signed already. */
  onSignedBefore(): void;
}

/** Tells why a signature or a decline was refused. */
export function onSigningRefused(answer: Failure, { retry, signal, onSignedBefore }: Continuations): void {
  const { ESIGNATURE_ERROR_TITLE: title, ERROR_MSG, DEADLINE_SEND_PASS } = Locale.ESIGNATURE;
  const { FAIL_TITLE, FAIL_CONTENT } = Locale.Reauth.SIGN_PASSWORD_ENTRY;
  const reason = wordsOf(answer.responseStatus) || Locale.Login.PORTAL_SETTINGS_ERROR.MESSAGE;
  const others = { title, text: reason };
  const onRenewed = () => (signal?.aborted ? vent.pub('alert:event', others) : retry());
  onRefusal(answer, onRenewed, {
    1091: { title, text: ERROR_MSG.INACTIVE },
    1092: { title, text: ERROR_MSG.SIGNED, ...onAnyClose(onSignedBefore) },
    1093: { title, text: ERROR_MSG.INCORRECT },
    1094: { title, text: ERROR_MSG.NOT_ALLOW },
    800: { title: DEADLINE_SEND_PASS.TITLE, text: DEADLINE_SEND_PASS.CONTENT },
    907: { title: FAIL_TITLE, text: FAIL_CONTENT },
    others,
  });
}
