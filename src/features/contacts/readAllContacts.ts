import type { Answer, ResultPage } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { readAllPages } from '#service/transport/readAllPages';
import type { ContactRecord } from '#service/user/ContactRecord';
import { ServiceUser } from '#service/user/ServiceUser';

const pageSize = 999;

/** Reads every page of the user's contacts and returns them as one. Never resolves once `signal` has aborted. */
export async function readAllContacts(signal: AbortSignal): Promise<Answer<ResultPage<ContactRecord>>> {
  const answer = await readAllPages<ContactRecord>((page) =>
    askRenewing<ResultPage<ContactRecord>>(
      (callback) => ServiceUser.getUserContacts({ page, pageSize, skipEvent: true }, callback),
      signal,
    ),
  );
  if (answer.responseStatus) return answer;
  const { results } = answer;
  return { results, currentPage: 1, totalPages: 1, pageSize: results.length, totalItems: results.length };
}
