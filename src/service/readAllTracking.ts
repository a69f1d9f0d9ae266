import { ServiceTracking, type TrackingRecord } from './ServiceTracking';
import type { Answer, ResultPage } from './transport/answer';
import { askRenewing } from './transport/ask';
import type { SearchFilter } from './transport/search';

const pageSize = 100;
/** The error code for a search without results. */
const nothingFound = 910;

/**
 * Reads every page of the tracking events that match the filter, in the service's order. If one page fails, the result
 * is that failure. Aborting `signal` cancels the running request, and the promise then never resolves.
 */
export async function readAllTracking(
  area: 'message' | 'attachment',
  filter: SearchFilter,
  signal?: AbortSignal,
): Promise<Answer<{ results: TrackingRecord[] }>> {
  const search = area === 'message' ? ServiceTracking.searchMessageTracking : ServiceTracking.searchAttachmentTracking;
  const results: TrackingRecord[] = [];
  let request: AbortController | undefined;
  signal?.addEventListener('abort', () => request?.abort());
  for (let page = 1; ; page++) {
    const answer = await askRenewing<ResultPage<TrackingRecord>>((callback) => {
      request = search({ page, pageSize, filter }, callback);
    }, signal);
    if (answer.responseStatus) return Number(answer.responseStatus.errorCode) === nothingFound ? { results } : answer;
    results.push(...(answer.results ?? []));
    if (page >= (answer.totalPages ?? 1)) return { results };
  }
}
