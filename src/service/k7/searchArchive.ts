import { dateUtils } from '#base/dates/dateUtils';
import { bareGuid } from '#base/guid';
import type { MessageListItem } from '../messages/MessageRecord';
import type { Answer, ResultPage } from '../transport/answer';
import type { ListRequestParams } from '../transport/search';
import { K7Mailbox, type LegacyMessage } from './K7Mailbox';
import { legacyFailure } from './K7RequestHandler';

/** Fetches a page of the archive, which is only available through the legacy command API. */
export function searchArchive(
  { page = 1, pageSize = 25, filter }: ListRequestParams,
  completion: (answer: Answer<ResultPage<MessageListItem>>) => void,
): AbortController {
  return K7Mailbox.getArchiveMessageList(page, pageSize, filter?.searchCriteria, (result) => {
    if (!result.success) return completion(legacyFailure(result));
    const results = (result.data?.messages ?? []).map(readMessage);
    // the legacy API returns no total, so assume that a full page has a next one
    const more = results.length === pageSize ? 1 : 0;
    const totalItems = (page - 1) * pageSize + results.length + more;
    completion({ currentPage: page, pageSize, results, totalItems, totalPages: page + more, isEstimate: true });
  });
}

const readMessage = ({ guid, date, isRetrieved, sender, subject }: LegacyMessage): MessageListItem => ({
  attachments: [],
  to: [],
  cc: [],
  bcc: [],
  date: dateUtils.toISO(date),
  guid: bareGuid(guid),
  retrieved: isRetrieved,
  sender,
  subject,
  status: 'Archive',
});
