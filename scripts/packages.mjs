// Installs the locked packages when they are missing or out of date. May import only Node's own modules.
import { execSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19) || major === 21 || (major === 22 && minor < 12)) {
  console.error(`Node.js ${process.versions.node} is too old: 20.19 or newer is needed (of 22: 22.12).`);
  process.exit(1);
}

/** The packages that a lock file lists. npm keeps a second one in `node_modules`, of those that are installed. */
const packagesOf = (lockFile) => (existsSync(lockFile) ? JSON.parse(readFileSync(lockFile, 'utf8')).packages : {});

const installed = packagesOf('node_modules/.package-lock.json');
const isUpToDate = Object.entries(packagesOf('package-lock.json')).every(
  ([path, { version, optional }]) => path === '' || (installed[path] ? installed[path].version === version : optional),
);
if (!isUpToDate) {
  console.log('Installing packages ...');
  const options = [
    '--include=dev',
    '--prefer-offline',
    '--fetch-retry-mintimeout=1000',
    '--fetch-retry-maxtimeout=5000',
  ];
  try {
    execSync(`npm ci ${options.join(' ')} --no-audit --no-fund --loglevel=error`, { stdio: 'inherit' });
  } catch {
    console.error(
      'The packages could not be installed. The first start, and the first after an update, need a network.',
    );
    process.exit(1);
  }
}
