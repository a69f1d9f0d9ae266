import type { Plugin } from 'vite';

/** Takes the indentation out of the code, which would otherwise stay in all of its HTML. */
export const withoutIndents = (): Plugin => ({
  name: 'without-indents',
  apply: 'build',
  enforce: 'pre',
  transform: {
    filter: { id: /\/src\/.+\.ts$/ },
    handler: (code) => ({ code: code.replace(/\n +/g, '\n'), map: null }),
  },
});
