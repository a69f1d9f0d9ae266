import { type Answer, failure, type ResponseStatus, type ResultPage } from '#service/transport/answer';
import type { ListRequestParams } from '#service/transport/search';

/** A provider's refusal or, with `responseStatus`, a request that never reached the provider. */
export interface ConnectorFailure {
  error: { code: string | number; message?: string };
  /** The HTTP status, where there was a response. */
  status?: number;
  responseStatus?: ResponseStatus;
  /**
   * Set if the provider has refused the request only for the moment, and not carried it out: after how many milliseconds
   * it may be repeated, or 0 if the provider does not say.
   */
  retryAfter?: number;
}

/** Whether the provider says that the requested item no longer exists. */
export const isNotFound = ({ status, error }: ConnectorFailure): boolean =>
  status === 404 || error.code === 404 || error.code === 'ErrorItemNotFound';

/** Whether no answer came, so that the provider may have done what was asked. */
export const isUnanswered = ({ responseStatus, status }: Partial<ConnectorFailure>): boolean =>
  // a gateway answers with these for a server that has not answered it
  responseStatus?.message === 'timeout' || status === 502 || status === 504;

/** A response without `error` is a success. */
export type ConnectorAnswer<T> = (T & { error?: undefined }) | ConnectorFailure;

/** The same answer in the form of our service's, which tells a lost one from a refusal. */
export function asServiceAnswer<T>(answer: ConnectorAnswer<T>): Answer<T> {
  if (!answer.error) return answer;
  const { error, status, responseStatus } = answer;
  return responseStatus ? { responseStatus } : failure(status ?? error.code, error.message ?? '');
}

/** Called exactly once for every request. */
export type ConnectorCallback<T = object> = (answer: ConnectorAnswer<T>) => void;

/** Resolves to the answer that a connector request passes to its callback. */
export const answerOf = <T = object>(publish: (callback: ConnectorCallback<T>) => void): Promise<ConnectorAnswer<T>> =>
  new Promise(publish);

/** Called once for a whole batch: without an argument on success, else with the first failure. */
export type BatchCallback = (failure?: ConnectorFailure) => void;

/** Resolves to what a batch request passes to its callback. */
export const batchAnswerOf = (publish: (done: BatchCallback) => void): Promise<Answer<object>> =>
  new Promise((resolve) => publish((failure) => resolve(asServiceAnswer(failure ?? {}))));

/** Stands for a response that has no JSON body, such as status 202 or 204. */
export interface StatusAnswer {
  status: number;
  text?: string;
  data?: string;
}

/** The only row of a list whose account is not connected. */
export interface ConnectPlaceholderItem {
  connect: true;
  subject: string;
}

/** The arguments of a search's ":complete" event. */
export type SearchCompletion<Row> = [page: Answer<ResultPage<Row>>, request: ListRequestParams];

/** `isBySignOn` means that the account was connected through the identity proxy. */
export type ConnectionStatus = [isConnected: boolean, isBySignOn?: boolean];
