import { readFileSync } from 'node:fs';
import { expect, inject, it, onTestFinished } from 'vitest';
import { closePreview, drawnPage, inkOf, openFile, openMessage } from '../preview/steps.ts';
import { deliver, waitForChannel } from '../realtime/channel.ts';
import { control, guest, newPage, origin, professional, row, signIn, takeConsoleErrors } from '../support/journey.ts';
import { addFiles, sendToGuest, startMessage, tile } from '../upload/steps.ts';
import { serveSite } from './staticSite.ts';

interface SeenRequest {
  headers: Record<string, string>;
}

it('works as a static site, with the service on another origin', async () => {
  const site = await serveSite(inject('outDir'), {
    SSO_URL: origin(),
    PUSHER_URL: `${origin().replace('http', 'ws')}/channel`,
  });
  onTestFinished(site.stop);
  const page = await newPage({ baseURL: site.origin });
  await signIn(page);

  await waitForChannel(professional);
  await deliver('Sundials', { from: guest, to: [professional], files: ['Prices.pdf'] });
  await openMessage(page, 'Sundials');
  await page.getByText('All of them tick').waitFor();

  await openFile(page, 'Prices');
  await expect.poll(async () => (await inkOf(drawnPage(page, 1))).dark).toBeGreaterThan(0);
  await closePreview(page);

  await startMessage(page);
  await addFiles(page, [{ name: 'Notes.txt', mimeType: 'text/plain', buffer: Buffer.from('Wind them weekly') }]);
  await tile(page, 'Notes').waitFor();
  await sendToGuest(page, 'Notes on the sundials');

  const recipient = await newPage({ baseURL: site.origin });
  await signIn(recipient, guest);
  await row(recipient).first().waitFor();
  await openMessage(recipient, 'Notes on the sundials');

  expect(new URL(page.url()).origin).toBe(site.origin);
  expect(new Set(site.pageRequests), 'requests that only the service could answer').toEqual(new Set(['/acme/']));
  expect(takeConsoleErrors(page)).toEqual([]);

  const guide = readFileSync('docs/deployment.md', 'utf8');
  const sent = (await control<SeenRequest[]>('GET /requests')).flatMap(({ headers }) => Object.keys(headers));
  const undocumented = sent.filter((name) => name.startsWith('x-') && !guide.includes(`\`${name}\``));
  expect(undocumented, 'headers that the service must allow').toEqual([]);
});
