// The scripts and styles that the first compose adds to the main page, editor included. They are read from the build,
// because the page fetches them ahead together with those of other features.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Measurement } from './support/bench.ts';

export const measure: Measurement = async ({ outDir }) => {
  const folder = join(outDir, 'assets');
  const files = readdirSync(folder);
  const read = (name: string) => readFileSync(join(folder, name), 'utf8');
  const stem = (name: string) => name.replace(/-.{8}\.\w+$/, '');
  const withImports = (...stems: string[]) => {
    const found = new Set(files.filter((name) => stems.includes(stem(name))));
    for (const name of found)
      for (const [, imported = ''] of read(name).matchAll(/(?:from|import)\s*["']\.\/([^"']+)["']/g))
        for (const file of files) if (stem(file) === stem(imported)) found.add(file);
    return found;
  };
  const loaded = withImports('index', 'signed-in');
  const needed = [...withImports('ComposeViewContainer')];
  const added = needed.filter((name) => !loaded.has(name));
  const bytes = added.reduce((sum, name) => sum + gzipSync(read(name)).length, 0);
  return [{ name: 'Compose, transfer for the first one', unit: 'kB', value: bytes / 1000 || Number.NaN, limit: 55 }];
};
