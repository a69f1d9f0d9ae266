import { vent } from '#base/bus';
import type { Answer } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { Callback } from '#service/transport/operation';
import { type Notices, tellRefusal } from '#view/onRefusal';

export function showNotice({ TITLE, MESSAGE }: { TITLE: string; MESSAGE: string }): void {
  vent.pub('alert:event', { title: TITLE, text: MESSAGE });
}

/** Sends a request, again after an expired session. A refusal is told to the user, and the result is then undefined. */
export async function request<T>(send: (callback: Callback<T>) => unknown, notices?: Notices): Promise<T | undefined> {
  const answer: Answer<T> = await askRenewing(send);
  if (!answer.responseStatus) return answer;
  tellRefusal(answer.responseStatus, notices);
  return undefined;
}
