import { writeJsv } from './jsv';

export interface SearchFilter {
  types?: string | string[];
  associations?: string[];
  searchCriteria?: string;
  searchExtensionNameCriteria?: string;
  searchExtensionValueCriteria?: string;
  messageGuids?: string[];
  attachmentGuids?: string[];
  attachmentGroupGuids?: string[];
  LabelGuids?: string[];
  campaignGuid?: string;
  campaignGuids?: string[];
  earliestDate?: string;
  latestDate?: string;
  hashAlgorithm?: string;
  hashValue?: string;
  /** Excludes actions by a file's own uploader. */
  ignoreUploader?: boolean;
  /** Only the campaign's original recipients. */
  originalParticipantsOnly?: boolean;
  /** The route's folder. */
  folderId?: string;
  /** Selects an alternative source for the list, such as the legacy API's "archive". */
  group?: string;
}

/** Hints to the service about what triggered a request. It accepts string values only. */
export interface SearchExtra {
  /** Set by the operation. */
  call?: string;
  soft?: `${boolean}`;
  force?: `${boolean}`;
  source?: string;
  type?: string;
  cache?: string;
}

export interface SearchSort {
  type: string;
  direction: 'asc' | 'desc';
}

/** Parameters of a list request. They are echoed with the response, plus `isCached` if it came from the cache. */
export interface ListRequestParams {
  page?: number;
  pageSize?: number;
  filter?: SearchFilter;
  sort?: SearchSort;
  extra?: SearchExtra;
  /** Bypasses the cache. */
  forceRefresh?: boolean;
  /** Refreshes the visible rows. Neither aborts a running search nor is aborted by the next one. */
  softRefresh?: boolean;
  /** Calls back without publishing the completion event. */
  skipEvent?: boolean;
  /** The page reloads the whole list by itself, as after midnight. */
  isOwnReload?: boolean;
}

/** Searches that refresh what is shown or cached. Nobody asks for them. */
const ownCalls = ['refresh', 'single', 'glow', 'detour'];

/** Whether the page searches by itself, and not because the user has asked for it. */
export const isOwnSearch = ({ softRefresh, isOwnReload, extra }: ListRequestParams, call = ''): boolean =>
  ownCalls.includes(call) || isOwnReload === true || (softRefresh === true && extra?.source !== 'pull-down');

/** Builds a search's query parameters, omitting those that are not set. */
export const searchQuery = ({ page, pageSize, filter, sort, extra }: ListRequestParams) => ({
  page: page || undefined,
  pageSize: pageSize || undefined,
  filter: filter && writeJsv(filter),
  sort: sort && writeJsv(sort),
  extra: extra && writeJsv(extra),
});
