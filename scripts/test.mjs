// Runs `npm run check` beside all tests, and prints a summary. With `--changed`, runs only the tests that depend on
// files changed since the last commit; with `--changed=main`, on those changed since the branch `main`.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readFileSync, rmSync } from 'node:fs';
import { text } from 'node:stream/consumers';
import { findChromium } from './chromium.mjs';

process.env.CHROMIUM = findChromium();
const options = process.argv.slice(2);
const results = 'node_modules/.cache/test-results.json';

const check = spawn('npm', ['run', '--silent', 'check'], { stdio: ['ignore', 'pipe', 'pipe'] });
const checked = Promise.all([text(check.stdout), text(check.stderr), once(check, 'close')]);

rmSync(results, { force: true });
const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${results}`];
const tests = spawn('npx', ['--no-install', 'vitest', 'run', ...reporters, ...options], { stdio: 'inherit' });
const [testStatus] = await once(tests, 'close');
let counts = { numPassedTests: 0, numFailedTests: 0 };
try {
  counts = JSON.parse(readFileSync(results, 'utf8'));
} catch {
  console.error('The test run left no results.');
}
const [output, errors, [checkStatus]] = await checked;
if (checkStatus !== 0) console.error(`${output}${errors}The checks failed, see above.`);
console.log(`${counts.numPassedTests} passed, ${counts.numFailedTests} failed`);
process.exit(checkStatus === 0 && testStatus === 0 && (counts.numPassedTests > 0 || options.length > 0) ? 0 : 1);
