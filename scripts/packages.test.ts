import { spawnSync } from 'node:child_process';
import { chmodSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';

let folder: string;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'packages-'));
  mkdirSync(join(folder, 'node_modules'));
});
afterEach(() => rmSync(folder, { recursive: true }));

const write = (path: string, packages: object) => writeFileSync(join(folder, path), JSON.stringify({ packages }));

/** Runs the script where npm can't reach the registry, so that an installation fails. */
function run() {
  writeFileSync(join(folder, 'npm'), '#!/bin/sh\nexit 1\n');
  chmodSync(join(folder, 'npm'), 0o755);
  const env = { ...process.env, PATH: `${folder}:${process.env.PATH}` };
  return spawnSync(process.execPath, [resolve('scripts/packages.mjs')], { cwd: folder, env, encoding: 'utf8' });
}

const locked = { '': { version: '2' }, 'node_modules/a': { version: '1' }, 'node_modules/b': { optional: true } };

it.each([
  ['nothing', undefined, 1],
  ['another version', { 'node_modules/a': { version: '0' } }, 1],
  ['all but an optional package', { 'node_modules/a': { version: '1' } }, 0],
])('with %s installed, installs or not', (_, installed, status) => {
  write('package-lock.json', locked);
  if (installed) write('node_modules/.package-lock.json', installed);
  const result = run();
  expect(result.status).toBe(status);
  expect(result.stderr).toBe(
    status
      ? 'The packages could not be installed. The first start, and the first after an update, need a network.\n'
      : '',
  );
});
