import { isOwnAddress } from '#model/people/isOwnAddress';
import type { TrackedItem } from '#model/tracking/timelineRows';
import { readAllTracking } from '#service/readAllTracking';
import type { TrackingRecord } from '#service/ServiceTracking';

/** All tracking events of an item, or undefined if the search fails. Only its uploader sees the uploader's acts. */
export async function readHistory(item: TrackedItem, signal: AbortSignal): Promise<TrackingRecord[] | undefined> {
  const answer = await search(item, signal);
  return answer.responseStatus ? undefined : answer.results;
}

function search(item: TrackedItem, signal: AbortSignal) {
  if (item.kind === 'message') return readAllTracking('message', { messageGuids: [item.guid] }, signal);
  const ignoreUploader = !isOwnAddress(item.record?.uploadedBy);
  return readAllTracking('attachment', { attachmentGuids: [item.guid], ignoreUploader }, signal);
}
