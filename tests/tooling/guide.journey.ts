/*
 * Follows the example in CONTRIBUTING.md on a temporary copy of the project, then type-checks the
 * result and opens the page it describes. The copy is prepared while the module loads, in a fixed
 * order: copy, write the guide's code blocks, insert the registrations, then hand the folder to
 * useBuildMode. The working folder itself is only read.
 */
import { execFileSync } from 'node:child_process';
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { afterAll, expect, it } from 'vitest';
import { row, signedInPage, useBuildMode } from '../support/journey.ts';

const copy = mkdtempSync(join(tmpdir(), 'guide-'));
for (const name of ['src', 'index.html', 'package.json', 'tsconfig.json'])
  cpSync(name, join(copy, name), { recursive: true });
// These are not edited, so links are enough. Removing the copy afterwards deletes the links and
// not the folders behind them.
for (const name of ['node_modules', 'public']) symlinkSync(resolve(name), join(copy, name));
afterAll(() => rmSync(copy, { recursive: true }));

/** Adds `text` after the first `place` in a file. */
function add(path: string, place: string, text: string): void {
  // A place that is not found leaves the file unchanged without an error. An empty place matches
  // before the first character, so the text goes to the top of the file, as the import below
  // needs.
  const file = join(copy, path);
  writeFileSync(file, readFileSync(file, 'utf8').replace(place, `${place}${text}`));
}

// what "Adding a feature" says, step by step
for (const [, code, path] of readFileSync('CONTRIBUTING.md', 'utf8').matchAll(/```ts\n( *\/\/ (src\S+)\n.*?)```/gs)) {
  // A block may belong to a folder that the project does not have yet.
  mkdirSync(dirname(join(copy, path!)), { recursive: true });
  writeFileSync(join(copy, path!), code!);
}
add('src/app/routing/route.ts', 'const ModuleAction = {', "Recipients: 'to',");
add('src/start/features.ts', 'const stops = [', 'startRecipients(),');
add('src/start/features.ts', '', "import { startRecipients } from '#features/recipients/index';\n");

useBuildMode('production', copy);

it('opens the page that the guide adds as an example', async () => {
  // A type error makes the command exit with a failure, which throws and fails the test before a
  // page is opened.
  execFileSync('npx', ['--no-install', 'tsc', '--noEmit'], { cwd: copy, stdio: 'inherit' });
  const page = await signedInPage();
  await row(page, 'The boiler').first().click();
  await page.waitForURL('**/v/**');
  // The segment to is the value given to Recipients in the route table above.
  await page.goto(page.url().replace('/v/', '/to/'));
  await page.getByText('Recipients: professional@acme.example').waitFor();
  expect(await page.getByRole('heading', { name: 'The boiler' }).count()).toBe(1);
});
