import { store } from '#app/store';
import { type AppEvents, type EventName, vent } from '#base/bus';
import type { Args } from '#base/Vent';

declare module '#base/bus' {
  interface AppEvents {
    /** The open item could not be read. `error` is the service's message, and may be empty. */
    'show:problem:alert': [error: string];
  }
}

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
  /** Passes a failure to `reportProblem` instead of `fail`. */
  storeMode?: boolean;
}

/** Records an error in the store and raises the problem alert. */
export function reportProblem(error: string): void {
  store.dispatch({ type: 'REQUEST_ERROR', error });
  vent.pub('show:problem:alert', error);
}

/** Publishes a request event and routes its response to success or failure handling. */
function handle<K extends EventName>({ event, params, success, fail, storeMode }: ServerRequest<K>): void {
  const onAnswer = (answer: AnswerTo<K>) => {
    const failure = (answer as { responseStatus?: { message: string } }).responseStatus;
    if (!failure || event.includes('outlook')) success?.(answer as Parameters<NonNullable<typeof success>>[0]);
    else if (storeMode) reportProblem(failure.message);
    else if (fail) fail(failure.message, answer);
    else vent.pub('alert:event', { text: failure.message || 'Unknown Server Error' });
  };
  vent.pub(event, ...((params === undefined ? [onAnswer] : [params, onAnswer]) as Args<AppEvents, K>));
}

export const requestFactory = { handle };
