// The script and the styles that follow the first rows. They hold what opens and writes messages, the sheet, the uploads
// and the home screen, and come as one file each.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Measurement } from './support/bench.ts';

export const measure: Measurement = async ({ outDir }) => {
  const folder = join(outDir, 'assets');
  const files = readdirSync(folder).filter((name) => name.startsWith('next-'));
  if (files.length !== 2) throw new Error('Not one script and one style sheet follow the first rows.');
  const bytes = files.reduce((sum, name) => sum + gzipSync(readFileSync(join(folder, name))).length, 0);
  return [{ name: 'Code that follows the first rows', unit: 'kB', value: bytes / 1000, limit: 110 }];
};
