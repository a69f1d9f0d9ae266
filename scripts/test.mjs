// Runs `npm run check`, then all tests, and prints a summary. With `--changed`, runs only the tests that depend on
// files changed since the last commit; with `--changed=main`, on those changed since the branch `main`.
import { spawnSync } from 'node:child_process';
import { readFileSync, rmSync } from 'node:fs';
import { findChromium } from './chromium.mjs';

process.env.CHROMIUM = findChromium();
const options = process.argv.slice(2);
const results = 'node_modules/.cache/test-results.json';

const run = (command, ...args) =>
  spawnSync('npx', ['--no-install', command, ...args], { stdio: 'inherit' }).status === 0;

const isClean = spawnSync('npm', ['run', '--silent', 'check'], { stdio: 'inherit' }).status === 0;

rmSync(results, { force: true });
const isPassed = run(
  'vitest',
  'run',
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${results}`,
  ...options,
);
let counts = { numPassedTests: 0, numFailedTests: 0 };
try {
  counts = JSON.parse(readFileSync(results, 'utf8'));
} catch {
  console.error('The test run left no results.');
}
if (!isClean) console.error('The checks failed, see above.');
console.log(`${counts.numPassedTests} passed, ${counts.numFailedTests} failed`);
process.exit(isClean && isPassed && (counts.numPassedTests > 0 || options.length > 0) ? 0 : 1);
