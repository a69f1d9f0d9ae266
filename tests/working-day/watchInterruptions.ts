import type { Page } from 'playwright-core';

const events = ['alert:event', 'show:problem:alert', 'show:offline:alert', 'show:session:expired:popup'];
/** The one alert that is part of the day. */
const confirmation = 'Settings updated successfully.';

/** Returns a list that grows with each alert of the page, and with each reload. */
export async function watchInterruptions(page: Page): Promise<string[]> {
  const interruptions: string[] = [];
  page.on('load', () => interruptions.push('reload'));
  await page.exposeFunction(
    'reportAlert',
    (alert: string) => alert.includes(confirmation) || interruptions.push(alert),
  );
  await page.evaluate(`
    for (const event of ${JSON.stringify(events)})
      App.vent.on(event, (options) => reportAlert(event + ' ' + JSON.stringify(options)));
  `);
  return interruptions;
}
