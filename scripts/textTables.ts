import { fileURLToPath } from 'node:url';
import { type Plugin, runnerImport } from 'vite';
import { languageNames } from '../src/locale/languageNames.ts';

/** Generates `lang/locale_<language>.js`, which assigns the texts of that language to the global `Locale`. */
export function textTables(): Plugin {
  return {
    name: 'text-tables',
    async buildStart() {
      if (this.environment.mode !== 'build') return;
      for (const language of Object.keys(languageNames))
        this.emitFile({ type: 'asset', fileName: `lang/locale_${language}.js`, source: await tableFile(language) });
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
