import { writeJsv } from './jsv';

/** What a search is narrowed to. */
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
  /** Leaves out what people did with files of their own. */
  ignoreUploader?: boolean;
  /** Only those to whom a campaign was first sent. */
  originalParticipantsOnly?: boolean;
  /** The route's folder. */
  folderId?: string;
  /** Another operation of the same list, such as the older interface's "archive". */
  group?: string;
}

/** What started a request; a hint to the service, which takes texts only. */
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

/** One request of a list. Its answer carries the same record back, and `isCached` when it was stored earlier. */
export interface ListRequestParams {
  page?: number;
  pageSize?: number;
  filter?: SearchFilter;
  sort?: SearchSort;
  extra?: SearchExtra;
  /** Asks past every stored answer. */
  forceRefresh?: boolean;
  /** A refresh of what is on screen: it neither ends a running search nor is ended by the next. */
  softRefresh?: boolean;
  /** The answer goes to the callback alone. */
  skipEvent?: boolean;
}

/** The query of a search: what is not given is not sent. */
export const searchQuery = ({ page, pageSize, filter, sort, extra }: ListRequestParams) => ({
  page: page || undefined,
  pageSize: pageSize || undefined,
  filter: filter && writeJsv(filter),
  sort: sort && writeJsv(sort),
  extra: extra && writeJsv(extra),
});
