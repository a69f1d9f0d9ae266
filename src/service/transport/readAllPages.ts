import { type Answer, codeOf, type ResultPage } from './answer';

/** The error code for a search without results. */
export const NOTHING_FOUND = 910;

/** A page without `totalPages` is the last one. */
type Page<Row> = Partial<ResultPage<Row>>;

/** A search's answer, with an empty page in place of the error for a search without results. */
export const orEmptyPage = <Row>(answer: Answer<Page<Row>>): Answer<Page<Row>> =>
  answer.responseStatus && codeOf(answer) === NOTHING_FOUND ? { results: [], totalItems: 0 } : answer;

/** Reads the pages one after the other and joins their rows. If one page fails, the result is that failure. */
export async function readAllPages<Row>(
  readPage: (page: number) => Promise<Answer<Page<Row>>>,
): Promise<Answer<{ results: Row[] }>> {
  const results: Row[] = [];
  for (let page = 1; ; page++) {
    const answer = await readPage(page);
    if (answer.responseStatus) return answer;
    results.push(...(answer.results ?? []));
    if (page >= (answer.totalPages ?? 1)) return { results };
  }
}
