/** The error part of every answer. A code is the service's text, or a number when the transport itself failed. */
export interface ResponseStatus {
  errorCode: string | number;
  message: string;
  errors?: Array<{ errorCode: string; message: string }>;
}

export interface Failure {
  responseStatus: ResponseStatus;
}

/** An answer without `responseStatus` is a success. */
export type Answer<T> = (T & { responseStatus?: undefined }) | Failure;

/** The page of every search. */
export interface ResultPage<Row> {
  currentPage: number;
  pageSize: number;
  results: Row[];
  totalItems: number;
  totalPages: number;
}

/** What the service itself says of a refusal. The transport's own words, by a number, are for programs only. */
export const wordsOf = ({ errorCode, message }: ResponseStatus): string =>
  typeof errorCode === 'number' ? '' : message;

export const failure = (errorCode: string | number, message: string): Failure => ({
  responseStatus: { errorCode, message },
});
