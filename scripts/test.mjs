// Runs `npm run check`, then all tests, and prints a summary.
import { spawnSync } from 'node:child_process';
import { readFileSync, rmSync } from 'node:fs';
import { findChromium } from './chromium.mjs';

process.env.CHROMIUM = findChromium();
const results = 'node_modules/.cache/test-results.json';

const run = (command, ...args) =>
  spawnSync('npx', ['--no-install', command, ...args], { stdio: 'inherit' }).status === 0;

const isClean = spawnSync('npm', ['run', '--silent', 'check'], { stdio: 'inherit' }).status === 0;

rmSync(results, { force: true });
const isPassed = run('vitest', 'run', '--reporter=default', '--reporter=json', `--outputFile.json=${results}`);
let counts = { numPassedTests: 0, numFailedTests: 0 };
try {
  counts = JSON.parse(readFileSync(results, 'utf8'));
} catch {
  console.error('The test run left no results.');
}
if (!isClean) console.error('The checks failed, see above.');
console.log(`${counts.numPassedTests} passed, ${counts.numFailedTests} failed`);
process.exit(isClean && isPassed && counts.numPassedTests > 0 ? 0 : 1);
