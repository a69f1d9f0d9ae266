import { expect, it } from 'vitest';
import { waitForDocument, wanda } from '../preview/signingSteps.ts';
import { openFile, openMessage } from '../preview/steps.ts';
import { deliver, waitForChannel } from '../realtime/channel.ts';
import { addInScript, guest, openInFrame, professional, row, sessionToken, signedInPage } from '../support/journey.ts';

it('opens the windows of the mail add-in for its own user, beside another one on a tab', async () => {
  await deliver('Fences', { from: guest, to: [professional], files: ['Map.pdf'] });
  const tab = await signedInPage(wanda);
  const context = tab.context();
  await context.addInitScript('window.print = () => document.body.setAttribute("data-printing", "")');
  await tab.evaluate('window.isSamePage = true');
  const session = encodeURIComponent(await sessionToken());
  const pane = await openInFrame(await context.newPage(), `/acme/?t=${session}`, { script: addInScript });
  await openMessage(pane, 'Fences');

  const [file] = await Promise.all([context.waitForEvent('page'), openFile(pane, 'Map')]);
  await waitForDocument(file);
  await file.reload();
  await waitForDocument(file);

  const menu = pane.locator('.msg-actionbar .overflow-btn');
  await menu.locator('> button').click();
  const [print] = await Promise.all([
    context.waitForEvent('page'),
    menu.locator('.dropdown .icon-print').first().click(),
  ]);
  await print.locator('body[data-printing] .print-view').waitFor({ state: 'attached' });

  await waitForChannel(wanda);
  await deliver('Hedges', { from: guest, to: [wanda] });
  await row(tab, 'Hedges').waitFor();
  expect(await tab.evaluate('window.isSamePage')).toBe(true);
});
