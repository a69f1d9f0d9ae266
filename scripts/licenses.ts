import { readFileSync } from 'node:fs';
import type { Plugin } from 'vite';

const fileName = 'licenses.txt';

function sourceOf(packageName: string): string {
  const { repository } = JSON.parse(readFileSync(`node_modules/${packageName}/package.json`, 'utf8'));
  return repository.url.replace(/^git\+|\.git$/g, '');
}

/**
 * Writes the licences of the bundled packages. Adds what Vite leaves out: the icons' licence, and where to get the source
 * of packages under the MPL, as that licence asks for.
 */
export function licenses(): Plugin {
  return {
    name: 'licenses',
    config: () => ({ build: { license: { fileName } } }),
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        const file = bundle[fileName];
        if (file?.type !== 'asset') return;
        const packages = `${file.source}`.replace(
          /^## (\S+) .*\(MPL-2\.0\)$/gm,
          (heading, name) => `${heading}\n\nSource: ${sourceOf(name)}`,
        );
        const icons = readFileSync('src/view/styles/icons-license.txt', 'utf8');
        file.source = `${packages}\n## Lucide icons (ISC and MIT)\n\n${icons}`;
      },
    },
  };
}
