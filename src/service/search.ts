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
  /** The route's folder. */
  folderId?: string;
  /** Another operation of the same list, such as the older interface's "archive". */
  group?: string;
}

/** What started a request; a hint to the service, and the list's own mark on it. */
export interface SearchExtra {
  call?: string;
  soft?: boolean;
  force?: boolean;
  source?: string;
  type?: string;
  cache?: string;
}

/** One request of a list. Its answer carries the same record back. */
export interface ListRequestParams {
  page?: number;
  pageSize?: number;
  filter?: SearchFilter;
  sort?: { type: string; direction: 'asc' | 'desc' };
  extra?: SearchExtra;
  /** Asks past every stored answer. */
  forceRefresh?: boolean;
}
