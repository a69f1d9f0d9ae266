import { ServiceTracking, type TrackingRecord } from './ServiceTracking';
import type { Answer, ResultPage } from './transport/answer';
import { askRenewing } from './transport/ask';
import { orEmptyPage, readAllPages } from './transport/readAllPages';
import type { SearchFilter } from './transport/search';

const pageSize = 100;

/**
 * Reads every page of the tracking events that match the filter, in the service's order. If one page fails, the result
 * is that failure. Aborting `signal` cancels the running request, and the promise then never resolves. The pages of
 * events that are `known` from an earlier reading are not read again.
 */
export function readAllTracking(
  area: 'message' | 'attachment',
  filter: SearchFilter,
  signal?: AbortSignal,
  known?: readonly TrackingRecord[],
): Promise<Answer<{ results: TrackingRecord[] }>> {
  const search = area === 'message' ? ServiceTracking.searchMessageTracking : ServiceTracking.searchAttachmentTracking;
  let request: AbortController | undefined;
  signal?.addEventListener('abort', () => request?.abort());
  return readAllPages<TrackingRecord>(async (page) => {
    const answer = await askRenewing<ResultPage<TrackingRecord>>((callback) => {
      request = search({ page, pageSize, filter, softRefresh: known !== undefined }, callback);
    }, signal);
    return orEmptyPage(answer);
  }, known);
}
