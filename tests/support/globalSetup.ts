import { rmSync } from 'node:fs';
import type { TestProject } from 'vitest/node';
import { findChromium } from '../../scripts/chromium.mjs';
import { buildApp } from './service.ts';

declare module 'vitest' {
  interface ProvidedContext {
    /** Folder of the build that all journeys share. */
    outDir: string;
  }
}

export default async function buildOnce({ provide }: TestProject): Promise<() => void> {
  // A missing browser is installed here, once. The workers would all install it at the same time.
  findChromium();
  const outDir = `node_modules/.cache/journeys-${process.pid}`;
  await buildApp({ build: { outDir } });
  provide('outDir', outDir);
  return () => rmSync(outDir, { recursive: true, force: true });
}
