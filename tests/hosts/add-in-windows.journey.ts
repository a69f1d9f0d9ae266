import { expect, it } from 'vitest';
import { waitForDocument, wanda } from '../preview/signingSteps.ts';
import { openFile, openMessage } from '../preview/steps.ts';
import { deliver, waitForChannel } from '../realtime/channel.ts';
import {
  addInScript,
  control,
  guest,
  newPage,
  openInFrame,
  professional,
  row,
  sessionToken,
  signedInPage,
  signOut,
  submitSignIn,
} from '../support/journey.ts';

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

it('signs out the windows of the mail add-in with its pane, and not before', async () => {
  await deliver('Fences', { from: guest, to: [professional], files: ['Map.pdf'] });
  const page = await newPage();
  const context = page.context();
  await context.clock.install();
  let pane = await openInFrame(page, '/acme/', { script: addInScript });
  await submitSignIn(pane, professional);
  const storedKey = () => page.evaluate(() => localStorage.getItem('secret:/authKey'));
  await expect.poll(storedKey).toBeTruthy();
  await openMessage(pane, 'Fences');
  const openWindow = async () => {
    const [file] = await Promise.all([context.waitForEvent('page'), openFile(pane, 'Map')]);
    await waitForDocument(file);
    return file;
  };

  const first = await openWindow();
  await first.reload();
  await waitForDocument(first);
  // as after a night, with a new key for the pane
  const firstKey = await storedKey();
  await control('DELETE /sessions');
  await page.reload();
  pane = page.frame('app')!;
  await openMessage(pane, 'Fences');
  await expect.poll(storedKey).not.toBe(firstKey);
  // as after a pause that the pane has not noticed yet
  await control('DELETE /sessions');
  const second = await openWindow();
  await first.reload();
  await waitForDocument(first);

  await signOut(pane);
  await context.clock.fastForward('10:01');
  for (const file of [first, second]) await file.getByRole('textbox', { name: 'Email address' }).waitFor();
});
