import type { Answer, ResultPage } from './answer';

/** The error code for a search without results. */
export const NOTHING_FOUND = 910;

/** A page without `totalPages` is the last one. */
type Page<Row> = Partial<Pick<ResultPage<Row>, 'results' | 'totalPages'>>;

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
