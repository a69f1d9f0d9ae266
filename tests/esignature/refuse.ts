import type { Page } from 'playwright-core';

/** Answers the page's next request to a matching address with an error record. */
export async function refuseOnce(page: Page, address: RegExp, errorCode: string, message = ''): Promise<void> {
  const json = { responseStatus: { errorCode, message } };
  await page.route(address, (route) => route.fulfill({ status: 400, json }), { times: 1 });
}
