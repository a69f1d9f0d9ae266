// WebKit's driver reports no errors of the page, so the page under test records them itself.
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Driver } from './Driver.ts';

/** Runs in the page, before its own scripts. Writes to `window.name`, which survives reloads and the sign-out. */
function recordErrors(): void {
  const record = (error: unknown) => {
    const text = error instanceof Error ? `${error}\n${error.stack}` : String(error);
    window.name += `${JSON.stringify(text)}\n`;
  };
  addEventListener('error', ({ error, message }) => record(error ?? message));
  addEventListener('unhandledrejection', ({ reason }) => record(reason));
  addEventListener('securitypolicyviolation', (event) => record(`${event.violatedDirective}: ${event.blockedURI}`));
  console.error = (...values) => values.forEach(record);
}

export async function addErrorRecorder(outDir: string): Promise<void> {
  await writeFile(join(outDir, 'assets/recordErrors.js'), `(${recordErrors})();`);
  const page = join(outDir, 'index.html');
  const html = await readFile(page, 'utf8');
  await writeFile(page, html.replace('<script', '<script src="/assets/recordErrors.js"></script><script'));
}

/** Uncaught errors, unhandled rejections, content policy violations and logged errors. */
export async function pageErrors(driver: Driver): Promise<string[]> {
  const lines = (await driver.evaluate('window.name')).split('\n');
  return lines.filter(Boolean).map((line) => JSON.parse(line));
}
