import { readdirSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import type { Plugin } from 'vite';

/** Character maps, fonts, image decoders and colour profiles, each with its licence files. */
const folders = ['cmaps', 'standard_fonts', 'wasm', 'iccs'];
const contentTypes: Record<string, string> = { wasm: 'application/wasm', js: 'text/javascript' };

/** The files on disk, by their address below the site's root. */
function listFiles(): Map<string, string> {
  const manifest = createRequire(join(process.cwd(), 'package.json')).resolve('pdfjs-dist/package.json');
  const { version } = JSON.parse(readFileSync(manifest, 'utf8'));
  const files = new Map<string, string>();
  for (const folder of folders) {
    const source = join(dirname(manifest), folder);
    for (const name of readdirSync(source)) files.set(`assets/pdfjs-${version}/${folder}/${name}`, join(source, name));
  }
  return files;
}

/** Ships the files that the PDF renderer fetches when a document needs them. Without them such pages stay white. */
export function pdfFiles(): Plugin {
  return {
    name: 'pdf-files',
    generateBundle() {
      for (const [fileName, path] of listFiles())
        this.emitFile({ type: 'asset', fileName, source: readFileSync(path) });
    },
    configureServer({ middlewares }) {
      const files = listFiles();
      middlewares.use(({ url = '' }, response, next) => {
        const path = files.get(url.slice(1));
        if (!path) return next();
        response.setHeader('Content-Type', contentTypes[path.split('.').at(-1)!] ?? 'application/octet-stream');
        response.end(readFileSync(path));
      });
    },
  };
}

/** Keeps the exports of the renderer's worker, which the renderer imports where it can't start one, as on an iPhone. */
export const workerExports = (): Plugin => ({
  name: 'worker-exports',
  options: (options) => ({ ...options, preserveEntrySignatures: 'strict' }),
});
