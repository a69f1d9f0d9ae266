/** The error in a response. `errorCode` is a string from the service, or a number for a transport failure. */
export interface ResponseStatus {
  errorCode: string | number;
  message: string;
  errors?: Array<{ errorCode: string; message: string }>;
}

export interface Failure {
  responseStatus: ResponseStatus;
}

/** A response. It is a success unless it has `responseStatus`. */
export type Answer<T> = (T & { responseStatus?: undefined }) | Failure;

/** One page of search results. */
export interface ResultPage<Row> {
  currentPage: number;
  pageSize: number;
  results?: Row[];
  totalItems: number;
  totalPages: number;
  /** The totals only tell whether there is a next page. */
  isEstimate?: boolean;
}

/** The service's error message. Empty for transport failures, whose messages are not meant for users. */
export const serviceErrorText = ({ errorCode, message }: ResponseStatus): string =>
  typeof errorCode === 'number' ? '' : message;

/**
 * Whether the service itself has answered. A lost answer has the code 0, and the page of a gateway its HTTP status: the
 * service may have carried out the request all the same, unless the gateway has refused to pass it on.
 */
export const hasAnswered = ({ responseStatus }: Answer<unknown>): boolean =>
  typeof responseStatus?.errorCode !== 'number' || Math.floor(responseStatus.errorCode / 100) === 4;

export const codeOf = ({ responseStatus }: Failure): number => Number(responseStatus.errorCode);

/** The code of a request whose session has expired. */
export const SESSION_EXPIRED = 811;

/** The codes of a portal that is in maintenance, and of a suspended one. */
const HALTED = [50, 31];

/** Whether the service has taken or refused the request. Otherwise it is worth another try, perhaps in the next session. */
export const isSettled = (answer: Answer<unknown>): boolean =>
  hasAnswered(answer) && !(answer.responseStatus && [SESSION_EXPIRED, ...HALTED].includes(codeOf(answer)));

/** The code for a message that the user has deleted for good. */
export const DELETED = 78;

/** What every request gets in mock mode. */
export const noResponse = (): Promise<never> => new Promise(() => {});

export const failure = (errorCode: string | number, message: string): Failure => ({
  responseStatus: { errorCode, message },
});
