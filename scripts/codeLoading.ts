import type { Plugin } from 'vite';

/** The build calls the second one where an import resolves to a function that returns the code. */
const helpers = `
  import { loadCode } from '/src/base/loadCode.ts';
  export const __vitePreload = loadCode;
  export const __vitePreloadThunk = (...args) => loadCode(...args).then((code) => code?.());`;

/** Loads on-demand code with `src/base/loadCode.ts` instead of Vite's own preloading. */
export const codeLoading = (): Plugin => ({
  name: 'code-loading',
  apply: 'build',
  enforce: 'pre',
  config: () => ({
    // Vite lists the files of an import only if there are several
    build: {
      modulePreload: {
        polyfill: false,
        resolveDependencies: (file, others, { hostType }) =>
          hostType === 'js' ? [...new Set([file, ...others])] : others,
      },
    },
  }),
  load: {
    filter: { id: /^\0vite\/preload-helper\.js$/ },
    handler: () => helpers,
  },
});
