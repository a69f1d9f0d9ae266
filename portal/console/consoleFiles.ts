import { readFile } from 'node:fs/promises';
import { Bytes, type Routes } from '../routes.ts';

const file = (name: string, type: string) => async () =>
  new Bytes(await readFile(new URL(name, import.meta.url)), type, { 'Cache-Control': 'no-store' });

/** Files that a deployment supplies itself. They are not in `public/`, so that no build ships them. */
export const consoleFileRoutes: Routes = {
  'GET /acx-module.min.js': file('acx-module.js', 'text/javascript; charset=utf-8'),
  'GET /images/partner-logos/birchwood.svg': file('birchwood.svg', 'image/svg+xml'),
};
