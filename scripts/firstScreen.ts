import type { Plugin } from 'vite';

/** What the way from the password to the first rows loads with `import()`. */
const signedInEntries = [
  'src/features/shell/main-page/openMainPage.ts',
  'src/start/features.ts',
  'src/features/messages/list/MessageListController.ts',
];

const signedIn = 'signed-in';

/**
 * Keeps the way to the first rows short, however many features there are. The sign-in page is one script, and all that
 * the first rows need is a second one. Hashed files are cached for good.
 */
export function firstScreen(): Plugin {
  const groups = [
    { name: 'sign-in', tags: ['$initial' as const], priority: 2 },
    { name: signedIn, test: (id: string) => signedInEntries.some((entry) => id.endsWith(entry)), priority: 1 },
  ];
  return {
    name: 'first-screen',
    config: () => ({
      build: { rollupOptions: { output: { codeSplitting: { groups } } } },
      // CORS adds "Vary: Origin", with which a prefetched file would not match its later import.
      preview: { cors: false },
    }),
    configurePreviewServer({ middlewares }) {
      middlewares.use('/assets', (_, response, next) => {
        response.setHeader('Cache-Control', 'public, max-age=31536000, immutable');
        next();
      });
    },
  };
}
