/*
 * Builds the app in memory, once in production and once in mock mode, and reports how much of each
 * bundle comes from the tooling folder. A Rollup hook adds up the bytes while the bundle is
 * generated. The production figure has a limit of 0, the mock one has none.
 */
import type { Plugin } from 'vite';
import { buildApp } from '../tests/support/service.ts';
import type { Measurement } from './support/bench.ts';

const isTooling = (path: string) => path.includes('features/tooling/');

/** Bytes of code and assets that a build in this mode takes from `features/tooling/`, before minifying. */
async function toolingBytes(mode: string): Promise<number> {
  let bytes = 0;
  const counter: Plugin = {
    name: 'count-tooling',
    generateBundle(_, bundle) {
      for (const file of Object.values(bundle)) {
        // An asset can stem from several source files; one in the folder is enough to count all of
        // it.
        if (file.type === 'asset') bytes += file.originalFileNames.some(isTooling) ? file.source.length : 0;
        else
          for (const [id, module] of Object.entries(file.modules)) bytes += isTooling(id) ? module.renderedLength : 0;
      }
    },
  };
  await buildApp({ mode, plugins: [counter], build: { write: false } });
  return bytes;
}

export const measure: Measurement = async () => [
  {
    name: 'Developer tooling in the production build',
    unit: 'bytes',
    value: await toolingBytes('production'),
    limit: 0,
  },
  { name: 'Developer tooling in a mock build', unit: 'bytes', value: await toolingBytes('mock') },
];
