// Runs the journey in tests/engines/ in Firefox and in WebKit. Arguments go to Vitest: `-t WebKit` runs one engine.
import { spawnSync } from 'node:child_process';
import { findProgram, installPackages } from './programs.mjs';

/** The journey reads each program's path from its variable. */
const programs = [
  { variable: 'FIREFOX', names: ['firefox-esr', 'firefox'], debianPackage: 'firefox-esr' },
  { variable: 'WEBKIT_DRIVER', names: ['WebKitWebDriver'], debianPackage: 'webkit2gtk-driver' },
  { variable: 'XVFB', names: ['Xvfb'], debianPackage: 'xvfb' },
];

const pathOf = ({ variable, names }) => process.env[variable] || findProgram(...names);
const missing = () => programs.filter((program) => !pathOf(program));

if (missing().length > 0) installPackages([...missing().map(({ debianPackage }) => debianPackage), 'fonts-liberation']);
for (const { variable, names, debianPackage } of missing()) {
  console.error(
    `${names[0]} is missing: install Debian's ${debianPackage}, or name its path in the variable ${variable}.`,
  );
}
if (missing().length > 0) process.exit(1);

for (const program of programs) process.env[program.variable] = pathOf(program);
const vitest = ['vitest', 'run', '--config', 'tests/engines/vitest.config.ts', ...process.argv.slice(2)];
process.exit(spawnSync('npx', ['--no-install', ...vitest], { stdio: 'inherit' }).status ?? 1);
