import { vent } from '#base/bus';
import type { Answer, Failure } from '#service/transport/answer';
import { askRenewingOrFail, codeOf, SESSION_EXPIRED } from '#service/transport/askRenewingOrFail';
import type { Callback } from '#service/transport/operation';
import { tellRefusal } from '#view/onRefusal';

export function showNotice({ TITLE, MESSAGE }: { TITLE: string; MESSAGE: string }, callback?: () => void): void {
  vent.pub('alert:event', { title: TITLE, text: MESSAGE, callback });
}

/** A session that could not be renewed has been reported already. */
export function tellFailure(failure: Failure): void {
  if (codeOf(failure) !== SESSION_EXPIRED) tellRefusal(failure.responseStatus);
}

/** Sends a request, again after an expired session. A refusal is told to the user, and the result is then undefined. */
export async function request<T>(send: (callback: Callback<T>) => unknown): Promise<T | undefined> {
  const answer: Answer<T> = await askRenewingOrFail(send);
  if (!answer.responseStatus) return answer;
  tellFailure(answer);
  return undefined;
}
