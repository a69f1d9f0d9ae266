import { expect, it } from 'vitest';
import { unreadCount, waitForChannel } from '../realtime/channel.ts';
import { control, guest, newPage, professional, resumeSession, row } from '../support/journey.ts';

it('shows and counts a message that came during an outage, after which the portal still refused requests', async () => {
  const page = await newPage();
  await page.clock.install();
  await resumeSession(page);
  await row(page).first().waitFor();
  await waitForChannel(professional);
  const count = await unreadCount(page);
  await page.context().setOffline(true);
  await control('POST /messages', { from: guest, to: [professional], subject: 'Missed' });
  await page.route(/\/svc\//, (route) => route.fulfill({ status: 502 }));
  const refused = () => page.waitForResponse(/messages\/search/);
  // the connection and the channel each bring a refresh, at least five seconds apart
  const first = refused();
  await page.context().setOffline(false);
  await first;
  const second = refused();
  await page.clock.fastForward(5000);
  await second;
  await page.unroute(/\/svc\//);
  await page.clock.fastForward(10_000);
  await row(page, 'Missed').waitFor();
  await expect.poll(() => unreadCount(page)).toBe(count + 1);
});
