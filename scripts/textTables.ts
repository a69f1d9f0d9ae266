import { createHash } from 'node:crypto';
import { fileURLToPath } from 'node:url';
import { type Plugin, runnerImport } from 'vite';
import { languageNames } from '../src/locale/languageNames.ts';

const languages = Object.keys(languageNames);

/** Where the development server has each language's texts: `/lang/locale_<language>.js`. */
export const textTableAddresses: Record<string, string> = Object.fromEntries(
  languages.map((language) => [language, `/lang/locale_${language}.js`]),
);

/**
 * Generates a script for each language, which assigns its texts to the global `Locale`, and defines `TEXT_TABLES` with
 * their addresses. In a build, the name of a file changes with its texts, so that browsers can keep it for good.
 */
export function textTables(): Plugin {
  const files = new Map<string, string>();
  let addresses = textTableAddresses;
  return {
    name: 'text-tables',
    async config(_, { command, isPreview }) {
      if (command === 'build' && !isPreview) {
        const tables = languages.map(async (language) => {
          const source = await tableFile(language);
          const hash = createHash('sha256').update(source).digest('base64url').slice(0, 8);
          const fileName = `assets/lang/locale_${language}-${hash}.js`;
          files.set(fileName, source);
          return [language, `/${fileName}`] as const;
        });
        addresses = Object.fromEntries(await Promise.all(tables));
      }
      return { define: { TEXT_TABLES: JSON.stringify(addresses) } };
    },
    buildStart() {
      for (const [fileName, source] of files) this.emitFile({ type: 'asset', fileName, source });
    },
    // every language falls back to the English texts
    transformIndexHtml: () => [
      { tag: 'link', attrs: { rel: 'preload', as: 'script', href: addresses.en }, injectTo: 'head' },
    ],
    // The page's modules import no texts, so Vite sees no reason to reload.
    hotUpdate({ file }) {
      const isText = languages.some((language) => file.includes(`/src/locale/${language}/`));
      if (isText && this.environment.name === 'client') this.environment.hot.send({ type: 'full-reload' });
    },
    configureServer(server) {
      server.middlewares.use('/lang', async (request, response, next) => {
        const language = /^\/locale_(\w+)\.js/.exec(request.url ?? '')?.[1];
        if (!language || !Object.hasOwn(languageNames, language)) return next();
        try {
          const source = await tableFile(language);
          response.setHeader('Content-Type', 'text/javascript; charset=utf-8');
          response.end(source);
        } catch (error) {
          next(error);
        }
      });
    },
  };
}

async function tableFile(language: string): Promise<string> {
  const path = fileURLToPath(new URL(`../src/locale/${language}/index.ts`, import.meta.url));
  const { module } = await runnerImport<{ texts: object }>(path, { configFile: false, logLevel: 'error' });
  return `Locale = ${JSON.stringify(module.texts)};\n`;
}
