import { store } from '#app/store';
import { type AppEvents, type EventName, vent } from '#base/bus';
import type { Args } from '#base/Vent';

/** What a request takes and what its callback gets, read from the arguments of its event. */
type Question<K extends EventName> =
  Required<Args<AppEvents, K>> extends [...infer P, (answer: infer T, ...more: never[]) => unknown]
    ? { params: P; answer: T }
    : never;
type AnswerTo<K extends EventName> = Question<K>['answer'];

export interface ServerRequest<K extends EventName> {
  event: K;
  params?: Question<K>['params'][0];
  /** Answers of Outlook come here whatever they say; the caller looks at them. */
  success?(
    answer: K extends `${string}outlook${string}` ? AnswerTo<K> : Exclude<AnswerTo<K>, { responseStatus: object }>,
  ): void;
  /** Without it, the user is told of a failure. */
  fail?(message: string, answer: AnswerTo<K>): void;
  /** A failure goes to the store, and nowhere else. */
  storeMode?: boolean;
}

/** Sends one request over the bus and sorts its answer into success or failure. */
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
