import { K7RequestHandler, type LegacyHandle, type LegacyRpcResult } from '../k7/K7RequestHandler';

/** Calls back with one result for each request, in order, once all have finished. A failed request has a failed result. */
export async function batchRequest(
  handles: LegacyHandle[],
  callback: (results: LegacyRpcResult[]) => void,
): Promise<void> {
  const replies = await Promise.all(handles.map(({ reply }) => reply));
  callback(replies.map((reply) => K7RequestHandler.createResponse(reply)));
}
