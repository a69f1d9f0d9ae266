import { type Answer, codeOf, type ResultPage } from './answer';

/** The error code for a search without results. */
export const NOTHING_FOUND = 910;

/** A page without `totalPages` is the last one. */
type Page<Row> = Partial<ResultPage<Row>>;

/** A search's answer, with an empty page in place of the error for a search without results. */
export const orEmptyPage = <Row>(answer: Answer<Page<Row>>): Answer<Page<Row>> =>
  answer.responseStatus && codeOf(answer) === NOTHING_FOUND ? { results: [], totalItems: 0 } : answer;

/**
 * Reads the pages one after the other and joins their rows. If one page fails, the result is that failure. After an
 * earlier reading, pass its rows as `known`: this one then ends as soon as they and the new rows make up the total.
 */
export async function readAllPages<Row>(
  readPage: (page: number) => Promise<Answer<Page<Row>>>,
  known: readonly Row[] = [],
): Promise<Answer<{ results: Row[] }>> {
  const results: Row[] = [];
  const unread = new Map(known.map((row) => [JSON.stringify(row), row]));
  let total: number | undefined;
  for (let page = 1; ; page++) {
    const answer = await readPage(page);
    if (answer.responseStatus) return answer;
    const { results: rows = [], totalItems = 0 } = answer;
    // what was added at the top meanwhile has moved the last rows onto this page
    const added = Math.max(totalItems - (total ?? totalItems), 0);
    const isMoved = added > 0 && JSON.stringify(rows.slice(0, added)) === JSON.stringify(results.slice(-added));
    total = totalItems;
    for (const row of isMoved ? rows.slice(added) : rows) {
      results.push(row);
      unread.delete(JSON.stringify(row));
    }
    if (page >= (answer.totalPages ?? 1)) return { results };
    if (results.length + unread.size === answer.totalItems) return { results: [...results, ...unread.values()] };
  }
}
