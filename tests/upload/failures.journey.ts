import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { openCompose } from '../compose/steps.ts';
import { signedInPage } from '../support/journey.ts';
import { sheet } from '../trackleaf/steps.ts';
import { tile } from './steps.ts';

async function folder(): Promise<string> {
  const path = await mkdtemp(join(tmpdir(), 'uploads-'));
  onTestFinished(() => rm(path, { recursive: true }));
  return path;
}

it('takes a dropped file, and no folder beside it', async () => {
  const path = await folder();
  await mkdir(join(path, 'Plans'));
  await writeFile(join(path, 'Letter.txt'), 'Dear Ann');
  const page = await signedInPage();
  await openCompose(page);
  const { x, y, width, height } = (await sheet(page).locator('.drop-area').first().boundingBox())!;
  const browser = await page.context().newCDPSession(page);
  const data = { items: [], files: ['Plans', 'Letter.txt'].map((name) => join(path, name)), dragOperationsMask: 1 };
  for (const type of ['dragEnter', 'dragOver', 'drop'] as const)
    await browser.send('Input.dispatchDragEvent', { type, x: x + width / 2, y: y + height / 2, data });
  await tile(page, 'Letter.txt').and(page.locator('[data-status=completed]')).waitFor();
  expect(await tile(page, '').count()).toBe(1);
});
