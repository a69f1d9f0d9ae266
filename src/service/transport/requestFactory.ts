import { store } from '#app/store';
import { type AppEvents, type EventName, vent } from '#base/bus';
import type { Args } from '#base/Vent';

/** A request's parameter and response types, inferred from the arguments of its event. */
type RequestTypes<K extends EventName> =
  Required<Args<AppEvents, K>> extends [...infer P, (answer: infer T, ...more: never[]) => unknown]
    ? { params: P; answer: T }
    : never;
type AnswerTo<K extends EventName> = RequestTypes<K>['answer'];

export interface ServerRequest<K extends EventName> {
  event: K;
  params?: RequestTypes<K>['params'][0];
  /** Also receives the error responses of Outlook events, which the caller must check. */
  success?(
    answer: K extends `${string}outlook${string}` ? AnswerTo<K> : Exclude<AnswerTo<K>, { responseStatus: object }>,
  ): void;
  /** If omitted, a failure is shown in an alert. */
  fail?(message: string, answer: AnswerTo<K>): void;
  /** Dispatches a failure to the store instead of calling `fail` or showing an alert. */
  storeMode?: boolean;
}

/** Publishes a request event and routes its response to success or failure handling. */
function handle<K extends EventName>({ event, params, success, fail, storeMode }: ServerRequest<K>): void {
  const onAnswer = (answer: AnswerTo<K>) => {
    const failure = (answer as { responseStatus?: { message: string } }).responseStatus;
    if (!failure || event.includes('outlook')) success?.(answer as Parameters<NonNullable<typeof success>>[0]);
    else if (storeMode) store.dispatch({ type: 'REQUEST_ERROR', error: failure.message });
    else if (fail) fail(failure.message, answer);
    else vent.pub('alert:event', { text: failure.message || 'Unknown Server Error' });
  };
  vent.pub(event, ...((params === undefined ? [onAnswer] : [params, onAnswer]) as Args<AppEvents, K>));
}

export const requestFactory = { handle };
