// What the home screen with its feed adds to the main page. A phone gets no home screen, so it is the baseline.
import type { BrowserContextOptions, Request } from 'playwright-core';
import { type Measurement, row, signIn } from './support/bench.ts';

const isAsset = (request: Request) => request.url().includes('/assets/');
const isToService = (request: Request) => ['fetch', 'xhr'].includes(request.resourceType());

export const measure: Measurement = async ({ newPage }) => {
  /** The requests from a first visit until the page has been quiet for a second. */
  async function visit(lastToAppear: string, options?: BrowserContextOptions): Promise<Request[]> {
    const page = await newPage(options);
    const requests: Request[] = [];
    page.on('request', (request) => requests.push(request));
    await signIn(page);
    await row(page).first().waitFor();
    await page.locator(lastToAppear).first().waitFor();
    for (let count = 0; count < requests.length; await page.waitForTimeout(1000)) count = requests.length;
    return requests;
  }

  const baseline = await visit('.nothing-open', { userAgent: 'Mozilla/5.0 (Android 14) Chrome/130.0 Mobile' });
  const known = new Set(baseline.map((request) => request.url()));
  const all = await visit('.recent-tracking-card[data-guid]');
  const homeStart = all.findIndex((request) => request.url().includes('/assets/next-'));
  if (homeStart < 0) throw new Error('The script with the home screen was not loaded.');
  const added = all.slice(homeStart).filter((request) => !known.has(request.url()));
  const foreign = all.filter((request) => isAsset(request) && /campaign|admin(?!istration)/i.test(request.url()));
  return [
    { name: 'Home screen, files of campaigns or administration', unit: 'requests', value: foreign.length, limit: 0 },
    { name: 'Home screen, nothing cached', unit: 'requests', value: added.filter(isToService).length, limit: 3 },
  ];
};
